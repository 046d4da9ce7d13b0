import { fileURLToPath } from 'node:url'
import { VantResolver } from '@vant/auto-import-resolver'
import vue from '@vitejs/plugin-vue'
import Components from 'unplugin-vue-components/vite'
import { loadEnv } from 'vite'
import { defineConfig } from 'vitest/config'
import { samplePublicKey } from './sample/kit/keys.ts'
import { sampleBackEnd } from './sample/kit/vitePlugin.ts'
import { chunkGroups } from './scripts/chunks.ts'
import { pdfjsFiles } from './scripts/pdfjsFiles.ts'
import { packagesInUse } from './scripts/sources.ts'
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
  build: {
    // The oldest engines of phones in use. This lowers syntax; missing functions are held off by `src/tsconfig.json`.
    target: ['chrome92', 'ios15.4'],
    // The largest file is that of the charts, which comes with the first of them.
    chunkSizeWarningLimit: 600,
    rolldownOptions: { output: { codeSplitting: { groups: chunkGroups } } },
  },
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
  // A package that is found late reloads the app, and Vite's own search for them ends at a half-written file.
  optimizeDeps: { entries: [], include: [...packagesInUse(), 'vant/es'] },
  // The error of one screen would cover the pages of everybody.
  // A server under test shares no cache with another one, and an edit does not reload its pages.
  server: { hmr: { overlay: false }, ...(testPort && { watch: null }) },
  ...(testPort && { cacheDir: `node_modules/.vite-${testPort}` }),
  test: {
    include: ['tests/unit/**/*.test.ts'],
    environment: 'happy-dom',
    restoreMocks: true,
    unstubGlobals: true,
    server: { deps: { inline: ['vant'] } },
  },
}))
