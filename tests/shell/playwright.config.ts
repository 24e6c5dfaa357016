import { defineConfig } from '@playwright/test'

export default defineConfig({
  fullyParallel: true,
  workers: 4,
  timeout: 30_000,
  outputDir: '../../test-results/shell',
  reporter: 'list'
})
