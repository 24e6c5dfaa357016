import { defineConfig } from '@playwright/test'
import { findBrowser } from './tools/browser.mjs'

// The journeys run on the built page (npm run build). Each worker has a demo shop of its own, on the ports from PORT on.
const port = Number(process.env.PORT) || 5173
const workers = Number(process.env.WORKERS) || 1

export default defineConfig({
  testDir: 'tests',
  testMatch: '**/*.spec.ts',
  // these need no demo shop and have a configuration of their own
  testIgnore: '**/tests/shell/**',
  workers,
  retries: 0,
  timeout: 60_000,
  // a busy machine takes its time; a journey that finds what it waits for goes on at once
  expect: { timeout: 12_000 },
  reporter: 'list',
  outputDir: 'node_modules/.cache/journeys',
  use: {
    viewport: { width: 1360, height: 800 },
    locale: 'zh-CN',
    // nobody watches what slides and fades
    contextOptions: { reducedMotion: 'reduce' },
    actionTimeout: 15_000,
    launchOptions: { executablePath: findBrowser() }
  },
  webServer: Array.from({ length: workers }, (_, worker) => ({
    command: 'npx vite preview',
    env: { PORT: String(port + worker) },
    url: `http://localhost:${port + worker}/`,
    // one that is there already may run the unbuilt page, and its shop's day would be reset
    reuseExistingServer: false
  }))
})
