/*
 * Serves the public documents of the share host: two articles, a contract as PDF, an invoice as
 * XML and a few pictures. The PDF and the XML are built once when the module loads, the articles
 * are rendered per request, and the pictures are read from disk per request. The routes are fixed
 * paths that take no input.
 */
import { readFile } from 'node:fs/promises'
import { Hono, type Context } from 'hono'
import { html } from 'hono/html'
import { getMimeType } from 'hono/utils/mime'
import { pdfOf } from './kit/pdf'
import { webPage } from './kit/webPage'

/**
 * Stands in the contract, the invoice and the articles. Inside the invoice it sits in an XML
 * comment, so it must not contain two hyphens in a row.
 */
const MADE_UP = '本文为演示用的虚构内容，不具有法律效力。'

/**
 * The inner arrays group the lines: the terms, the duties of both sides and the signature part. An
 * empty string holds the place of a blank line.
 */
const contract = pdfOf([
  [
    '二手车买卖合同',
    '合同编号：HT20250328001',
    '卖方（甲方）：韩一鸣',
    '买方（乙方）：岫禾澜舟城东二手车中心',
    '',
    '第一条 车辆信息',
    '品牌车型：沐川E5 2021款 自动旗舰型',
    '车架号：LMC3A8B26N0183294',
    '',
    '第二条 价款',
    '车辆成交价为人民币壹拾壹万玖仟伍佰元整。',
    '乙方于车辆交付当日一次付清。',
    '',
    MADE_UP,
  ],
  [
    '双方的权利与义务',
    '第三条 甲方保证车辆来源合法，无抵押、无查封。',
    '第四条 甲方如实告知车辆的事故与维修记录。',
    '第五条 交付前的违章由甲方处理，交付后的由乙方处理。',
    '第六条 双方于交付后十五日内办理过户。',
  ],
  ['签署页', '甲方（签字）：', '', '乙方（盖章）：', '', '签署日期：2025年3月28日'],
])

/**
 * The XML declaration has to be the very first characters, so nothing may come before it, not even
 * a line break. The digest is filler: 16 characters repeated 6 times, 96 in all.
 */
const invoice = `<?xml version="1.0" encoding="UTF-8"?>
<!-- ${MADE_UP} -->
<Invoice>
  <Number>00000000000000000001</Number>
  <IssuedOn>2025-03-28</IssuedOn>
  <Seller>岫禾澜舟城东二手车中心</Seller>
  <Buyer>顾南舟</Buyer>
  <Item>
    <Name>沐川E5 2021款 1.5T 自动旗舰型</Name>
    <Vin>LMC3A8B26N0183294</Vin>
    <Amount>138000.00</Amount>
  </Item>
  <Digest>${'0123456789abcdef'.repeat(6)}</Digest>
</Invoice>
`

/**
 * Returns a handler, so that a route can be declared with its text alone. The html tag escapes the
 * plain strings, while the nested html pieces are inserted as markup.
 */
const article = (title: string, sections: [heading: string, text: string][]) => (c: Context) =>
  webPage(
    c,
    title,
    html`
      <p>${MADE_UP}</p>
      ${sections.map(
        ([heading, text]) => html`
          <h2>${heading}</h2>
          <p>${text}</p>
        `,
      )}
    `,
  )

/**
 * The path is relative to the working directory, so the server must be started from the directory
 * that contains sample. The name comes from the routes below and not from the request; a missing
 * file makes the handler reject.
 */
const picture = (name: string) => async (c: Context) =>
  c.body(new Uint8Array(await readFile(`sample/share/${name}`)), 200, { 'Content-Type': getMimeType(name) ?? '' })

/** The share host: what anybody with the link may read. */
export const open = new Hono()
  .basePath('/share')
  .get(
    '/privacy.html',
    article('隐私协议', [
      ['一、我们收集的信息', '为完成登录、签约和付款，我们会收集您的姓名、手机号码、证件照片和收款账户。'],
      ['二、设备权限', '相机和相册仅在您拍摄、上传或保存图片时使用。您可以随时在系统设置中关闭。'],
      ['三、您的权利', '您可以在“我的”中查看和更正个人信息，也可以注销账户。'],
    ]),
  )
  .get(
    '/terms.html',
    article('用户协议', [
      ['一、服务内容', '本应用为二手车经营者提供采购、库存、销售和收付款的管理服务。'],
      ['二、账号安全', '账号仅限本人使用，请妥善保管密码和短信验证码。'],
      ['三、资料真实', '您提交的车辆、证件和账户资料应当真实、完整。'],
    ]),
  )
  .get('/contract.pdf', (c) => c.body(contract, 200, { 'Content-Type': 'application/pdf' }))
  .get('/invoice.xml', (c) => c.body(invoice, 200, { 'Content-Type': 'application/xml; charset=utf-8' }))
  .get('/saasapk/logo.png', picture('logo.png'))
  .get('/saasapk/imageApp/common/example.jpg', picture('example.jpg'))
  .get('/saasapk/imageApp/common/zheng.jpg', picture('zheng.jpg'))
  .get('/saasapk/imageApp/common/fan.jpg', picture('fan.jpg'))
