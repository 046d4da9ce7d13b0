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
