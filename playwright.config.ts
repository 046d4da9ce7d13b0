import { defineConfig } from '@playwright/test'
import { launchOptions } from './scripts/chromium.mjs'

// The browser, the sample back end and the tests must agree on what day it is.
process.env.TZ = 'Asia/Shanghai'

const devPort = Number(process.env.E2E_PORT ?? 4310)
// E2E_DEV=1 runs everything against the development server, without a build.
const appPort = process.env.E2E_DEV ? devPort : devPort + 1

const serve = (command: string, port: number) => ({
  command: `npx ${command} --port ${port} --strictPort --logLevel warn`,
  port,
  env: { TEST_SERVER_PORT: String(port) },
})

export default defineConfig({
  testDir: 'tests/e2e',
  outputDir: `test-results/${devPort}`,
  fullyParallel: true,
  forbidOnly: !!process.env.CI,
  reporter: 'dot',
  timeout: 60_000,
  expect: { timeout: 10_000 },
  use: {
    launchOptions,
    viewport: { width: 390, height: 844 },
    deviceScaleFactor: 2,
    isMobile: true,
    hasTouch: true,
    locale: 'zh-CN',
    timezoneId: process.env.TZ,
    actionTimeout: 15_000,
    screenshot: 'only-on-failure',
  },
  projects: [
    { name: 'app', testIgnore: 'gallery/**', use: { baseURL: `http://localhost:${appPort}` } },
    // Only the development server offers the gallery.
    { name: 'gallery', testMatch: 'gallery/**/*.spec.ts', use: { baseURL: `http://localhost:${devPort}` } },
  ],
  webServer: [serve('vite', devPort), ...(appPort === devPort ? [] : [serve('vite preview', appPort)])],
})
