import vue from '@vitejs/plugin-vue'
import { defineConfig } from 'vitest/config'

// Tests of the page's own pieces name their environment in their first line: // @vitest-environment happy-dom
export default defineConfig({
  plugins: [vue()],
  test: {
    include: ['{contract,shell,web,stand-ins,tools}/**/*.test.ts'],
    // six weeks of the demo shop take a second on a quiet machine, and several on a busy one
    testTimeout: 30_000,
    hookTimeout: 30_000
  }
})
