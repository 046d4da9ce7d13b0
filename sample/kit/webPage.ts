import type { Context } from 'hono'
import { html } from 'hono/html'

/**
 * Answers with a page of phone size, as an outside host would. Write `body` with the `html` tag of `hono/html`,
 * which escapes what is put into it.
 */
export const webPage = (c: Context, title: string, body: ReturnType<typeof html>) =>
  c.html(html`
    <!doctype html>
    <html lang="zh-CN">
      <head>
        <meta charset="UTF-8" />
        <meta name="viewport" content="width=device-width, initial-scale=1" />
        <title>${title}</title>
        <style>
          body {
            margin: 20px 16px;
            font:
              15px/1.7 system-ui,
              sans-serif;
            color: #333;
            background: #fff;
          }
          h1 {
            font-size: 20px;
          }
          h2 {
            margin: 24px 0 0;
            font-size: 16px;
          }
          button {
            width: 100%;
            height: 44px;
            margin-top: 20px;
            border: 0;
            border-radius: 22px;
            font: inherit;
            color: #fff;
            background: #0271fd;
          }
        </style>
      </head>
      <body>
        <h1>${title}</h1>
        ${body}
      </body>
    </html>
  `)

/** Its button posts to the page's own address. */
export const pageToSign = (c: Context, title: string, signer?: string) =>
  webPage(
    c,
    title,
    html`
      <p>签署方：${signer}</p>
      <p>本页面仅用于演示，不产生任何法律效力。</p>
      <form method="post"><button>确认签署</button></form>
    `,
  )

/** Tells the screen that frames it. */
export const signedPage = (c: Context) =>
  webPage(
    c,
    '签署完成',
    html`
      <script>
        parent.postMessage('signed', '*')
      </script>
    `,
  )
