import { fileURLToPath } from 'node:url'
import { VantResolver } from '@vant/auto-import-resolver'
import vue from '@vitejs/plugin-vue'
import Components from 'unplugin-vue-components/vite'
import { loadEnv } from 'vite'
import { defineConfig } from 'vitest/config'
import { samplePublicKey } from './sample/kit/keys.ts'
import { sampleBackEnd } from './sample/kit/vitePlugin.ts'
import { pdfjsFiles } from './scripts/pdfjsFiles.ts'
import { rpx } from './src/styles/rpx.ts'

const alias = { '@': fileURLToPath(new URL('./src', import.meta.url)) }
const testPort = process.env.TEST_SERVER_PORT

export default defineConfig(({ mode }) => ({
  plugins: [
    vue(),
    Components({
      globs: ['src/components/*/[a-z]*.vue'],
      resolvers: [VantResolver({ importStyle: false })],
      dts: 'src/components.d.ts',
    }),
    sampleBackEnd(alias),
    pdfjsFiles(),
  ],
  resolve: { alias },
  define: {
    'import.meta.env.VITE_RSA_PUBLIC_KEY': JSON.stringify(loadEnv(mode, '.').VITE_RSA_PUBLIC_KEY || samplePublicKey()),
    __VUE_OPTIONS_API__: false,
  },
  css: {
    postcss: {
      plugins: [
        {
          postcssPlugin: 'rpx',
          Declaration(declaration) {
            declaration.value = rpx(declaration.value)
          },
        },
      ],
    },
  },
  // A package that is found late reloads the app, so all are looked for at the start.
  optimizeDeps: { entries: ['index.html', 'src/**/*.{ts,vue}', '!**/*.d.ts'], include: ['vant', 'vant/es'] },
  // A server under test shares no cache with another one, and an edit does not reload its pages.
  ...(testPort && { cacheDir: `node_modules/.vite-${testPort}`, server: { hmr: false, watch: null } }),
  test: {
    include: ['tests/unit/**/*.test.ts'],
    environment: 'happy-dom',
    restoreMocks: true,
    unstubGlobals: true,
    server: { deps: { inline: ['vant'] } },
  },
}))
