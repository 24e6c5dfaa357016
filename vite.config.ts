import vue from '@vitejs/plugin-vue'
import { defineConfig } from 'vite'
import { settingsFrom } from './settings.ts'
import { withContentPolicy } from './tools/contentPolicy.ts'
import { demoShop } from './tools/demoShop.ts'
import { fileGroups } from './tools/fileGroups.ts'
import { kitStyles } from './tools/kitStyles.ts'
import { withLicenses } from './tools/licenses.ts'

const port = Number(process.env.PORT) || 5173
const settings = settingsFrom(process.env)

export default defineConfig({
  root: 'web',
  // the built page runs in whatever folder a server gives it
  base: './',
  plugins: [
    // a comment beside the root of a component would be a node of the running source, and of no built page
    vue({ template: { compilerOptions: { comments: false } } }),
    kitStyles(),
    withContentPolicy(settings),
    withLicenses(),
    demoShop(port)
  ],
  define: { __SETTINGS__: JSON.stringify(settings) },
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
      'qrcode',
      '@e965/xlsx',
      'element-china-area-data',
      'pinyin-pro',
      '@tiptap/vue-3',
      '@tiptap/starter-kit'
    ]
  },
  server: { port, strictPort: true, cors: false, watch: { ignored: ['**/*.test.ts'] } },
  preview: { port, strictPort: true, cors: false },
  build: {
    outDir: '../dist/web',
    emptyOutDir: true,
    chunkSizeWarningLimit: 1200,
    rolldownOptions: { output: { codeSplitting: { groups: fileGroups } } }
  }
})
