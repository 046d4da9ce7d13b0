/*
 * Serves a help centre from constant articles: groups, a searchable list of titles and the address
 * of each article's page. The detail route needs a session and returns only that address; the page
 * behind it is in `open`, which is mounted ahead of the session check, so a plain link can show
 * it.
 */
import { Hono } from 'hono'
import { html } from 'hono/html'
import type { HelpArticle } from '@/api/help'
import type { DictEntry } from '@/api/lookups'
import { ok, pageOf, publicUrl, refused } from './kit/answers'
import { webPage } from './kit/webPage'

const groups: DictEntry[] = [
  { dictValue: 'start', dictLabel: '新手入门' },
  { dictValue: 'stock', dictLabel: '库存管理' },
  { dictValue: 'orders', dictLabel: '采购与销售' },
  { dictValue: 'money', dictLabel: '付款与收款' },
  { dictValue: 'transfer', dictLabel: '过户办理' },
]

/**
 * Ids are places counted from 1, so inserting an article shifts the ids and page addresses of
 * those after it.
 */
const articles = [
  ['start', '如何修改登录密码？', '在“我的”中打开“应用设置”。', '点击“修改密码”，填写后提交。'],
  ['start', '如何绑定微信？', '在“我的”中打开“个人信息”。', '点击“绑定”，在微信中同意授权。'],
  ['start', '如何邀请客户注册？', '在“我的”中打开“客户邀请”。', '请客户扫码，或把链接分享给客户。'],
  ['stock', '车辆如何入库？', '核对车架号、里程和随车证件。', '在“库存管理”中找到车辆，修改库存状态。'],
  ['stock', '如何修改库位？', '打开车辆详情。', '点击“库位”，选择新的库位。'],
  ['orders', '采购申请被退回后如何修改并重新提交审核？', '打开订单，查看退回原因。', '修改后再次提交。'],
  ['money', '付款一直在处理中怎么办？', '请勿重复付款。', '稍后刷新；仍无结果请联系客服。'],
  ['transfer', '过户需要哪些材料？', '准备登记证、行驶证和双方证件。', '在“过户管理”中拍照提交。'],
].map(([groupTyp, title = '', ...steps], index) => ({ id: String(index + 1), groupTyp, title, steps }))

const find = (id: string) => articles.find((article) => article.id === id)

export const open = new Hono().get('/share/help/:id', (c) => {
  const article = find(c.req.param('id'))
  if (!article) return c.notFound()
  // `html` escapes the text put into it, so a step shows as written even if it contains markup.
  return webPage(
    c,
    article.title,
    html`
      ${article.steps.map(
        (step, index) => html`
          <p>${index + 1}. ${step}</p>
        `,
      )}
    `,
  )
})

export default new Hono()
  .get('/system/dict/data/type/help_center_group_mng', (c) => ok(c, groups))
  .get('/manager/system/helpInfo/list', (c) => {
    const query = c.req.query()
    // Without a title the empty string matches every title, but without a group nothing matches.
    const rows = articles
      .filter(({ groupTyp, title }) => groupTyp === query.groupTyp && title.includes(query.title ?? ''))
      .map(({ id, title }) => ({ id, title }))
    return ok(c, pageOf(rows, query))
  })
  .get('/manager/system/helpInfo/:id', (c) => {
    const article = find(c.req.param('id'))
    if (!article) return refused(c, '文章不存在')
    return ok<HelpArticle>(c, { title: article.title, contentPath: publicUrl(c, `/share/help/${article.id}`) })
  })
