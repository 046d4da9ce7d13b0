// Like many contracts, the document names a Chinese font and does not carry it.
const FONT = `<< /Type /Font /Subtype /Type0 /BaseFont /STSong-Light /Encoding /UniGB-UCS2-H /DescendantFonts [
  << /Type /Font /Subtype /CIDFontType0 /BaseFont /STSong-Light /DW 1000 /W [1 95 560]
     /CIDSystemInfo << /Registry (Adobe) /Ordering (GB1) /Supplement 4 >>
     /FontDescriptor << /Type /FontDescriptor /FontName /STSong-Light /Flags 6 /FontBBox [-25 -254 1000 880]
                        /ItalicAngle 0 /Ascent 880 /Descent -120 /CapHeight 880 /StemV 93 >> >> ] >>`

/**
 * PDF reads the hex string as two-byte codes with the high byte first, as the encoding in FONT
 * expects. Node writes UTF-16 low byte first, hence the swap: 中 is 2d4e before it and 4e2d after.
 */
const shown = (text: string, size: number, x: number, y: number) =>
  `BT /F1 ${size} Tf ${x} ${y} Td <${Buffer.from(text, 'utf16le').swap16().toString('hex')}> Tj ET`

/** A PDF of A4 pages. Each page is its heading and then its lines, of up to 32 characters. */
export function pdfOf(pages: [heading: string, ...lines: string[]][]) {
  // An object's number is its place in this array plus one, and the references are written out by
  // hand. Catalog, page tree and font take 1 to 3, so page `index` is 4 + 2 × index and its
  // content is one higher: three pages are 4, 6 and 8.
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    `<< /Type /Pages /Count ${pages.length} /Kids [${pages.map((_, index) => `${4 + index * 2} 0 R`).join(' ')}] >>`,
    FONT,
    ...pages.flatMap(([heading, ...lines], index) => {
      // A full-width character is as wide as its size, so half a heading is 12 points per
      // character: four characters start at 298 - 48 = 250. Row 20 sits at 690 - 680 = 10, and a
      // later one falls below the page.
      const content = [
        shown(heading, 24, 298 - heading.length * 12, 750),
        ...lines.map((line, row) => shown(line, 15, 58, 690 - row * 34)),
      ].join('\n')
      return [
        `<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Resources << /Font << /F1 3 0 R >> >> /Contents ${5 + index * 2} 0 R >>`,
        `<< /Length ${content.length} >>\nstream\n${content}\nendstream`,
      ]
    }),
  ]

  let file = '%PDF-1.4\n'
  let table = `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n`
  for (const [index, object] of objects.entries()) {
    // The offset is read before the object is appended, so it points at the object's first byte.
    // Characters count as bytes here because the text is all ASCII.
    table += `${String(file.length).padStart(10, '0')} 00000 n \n`
    file += `${index + 1} 0 obj\n${object}\nendobj\n`
  }
  return `${file}${table}trailer\n<< /Size ${objects.length + 1} /Root 1 0 R >>\nstartxref\n${file.length}\n%%EOF\n`
}
