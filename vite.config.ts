import type { Server } from 'node:http'
import vue from '@vitejs/plugin-vue'
import { defineConfig, runnerImport, type PreviewServer, type ViteDevServer } from 'vite'
import { settingsFrom } from './settings.ts'
import { kitStyles } from './tools/kitStyles.ts'
import { loginFirst } from './tools/loginFirst.ts'

const port = Number(process.env.PORT) || 5173

/** The demo shop answers in the same process as the page, in development and on the built page alike. */
async function demoShop({ middlewares, httpServer }: ViteDevServer | PreviewServer) {
  if (!httpServer) return
  const { module } = await runnerImport<typeof import('./stand-ins/server/http')>('./stand-ins/server/http.ts')
  middlewares.use(module.openShop(httpServer as Server))
  httpServer.once('listening', () =>
    console.log(
      `\n  The demo shop is open at http://localhost:${port}/\n` +
        '  Accounts: boss (everything, two shops), cashier (front desk), ware (warehouse); password demo1234\n' +
        '  SMS code 123456, picture text 8888, approval code 6666\n'
    )
  )
}

export default defineConfig({
  root: 'web',
  // the built page also runs from a file
  base: './',
  plugins: [
    vue(),
    kitStyles(),
    loginFirst(),
    { name: 'demo-shop', configureServer: demoShop, configurePreviewServer: demoShop }
  ],
  define: { __SETTINGS__: JSON.stringify(settingsFrom(process.env)) },
  cacheDir: `../node_modules/.vite/${port}`,
  // a fixed list, or the page reloads when a library is met for the first time
  optimizeDeps: {
    noDiscovery: true,
    include: [
      'vue',
      'vue-router',
      'element-plus',
      'element-plus/es/locale/lang/zh-cn',
      'echarts/core',
      'echarts/charts',
      'echarts/components',
      'echarts/renderers',
      '@microsoft/signalr',
      'dompurify',
      'qrcode'
    ]
  },
  server: { port, strictPort: true, cors: false, watch: { ignored: ['**/*.test.ts'] } },
  preview: { port, strictPort: true, cors: false },
  build: { outDir: '../dist/web', emptyOutDir: true, chunkSizeWarningLimit: 1200 }
})
