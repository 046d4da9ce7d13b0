import type { StoredFile } from '@/utils/files/attachments'
import { APP_API_URL } from '@/utils/settings'

/** A file that the sample back end serves, as a record carries it. */
function sampleFile(filePath: string): StoredFile {
  const url = `${APP_API_URL()}/${filePath}`
  return { filePath, ossFilePathList: [`${url}?small`, url] }
}

export const samplePhoto = (number: number) => sampleFile(`pictures/car-${number}.webp`)
export const sampleVideo = sampleFile('pictures/car-video.mp4')
export const samplePdf = sampleFile('share/contract.pdf')
export const mixedFiles = [samplePdf, sampleFile('share/invoice.xml'), samplePhoto(1), samplePhoto(2), sampleVideo]
