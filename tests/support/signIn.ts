import { SAMPLE_PASSWORD } from '../../sample/kit/company'
import { expect, type App } from './app'

/** Does what brings a new captcha, and gives the answer to it. */
export async function nextCaptcha(app: App, bring: () => Promise<unknown>) {
  const [response] = await Promise.all([app.page.waitForResponse(/captchaImage/), bring()])
  const { uuid, img } = await response.json()
  await expect(app.button('换一张验证码').locator('img')).toHaveAttribute('src', `data:image/gif;base64,${img}`)
  return (await app.page.request.get(`/api/sample/captcha/${uuid}`)).text()
}

export async function typeAccount(app: App, account: string, password = SAMPLE_PASSWORD) {
  await app.screen.getByPlaceholder('请输入账号').fill(`${account}@${app.company}`)
  await app.screen.getByPlaceholder('请输入密码').fill(password)
}

/** Fills the open sign-in screen, up to the tap on 登录. */
export async function fillSignIn(app: App, account: string, password?: string) {
  await app.isOn('pages/login')
  await expect(app.button('换一张验证码').locator('img')).toBeVisible()
  const code = await nextCaptcha(app, () => app.button('换一张验证码').click())
  await typeAccount(app, account, password)
  await app.screen.getByPlaceholder('请输入验证码').fill(code)
  await app.screen.getByRole('checkbox').check()
}
