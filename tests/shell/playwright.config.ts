/*
 * Runs the shell tests side by side, with time for slow starts.
 */
import { defineConfig } from '@playwright/test'

export default defineConfig({
  fullyParallel: true,
  workers: 4,
  timeout: 60_000,
  expect: { timeout: 12_000 },
  outputDir: '../../node_modules/.cache/shell',
  reporter: 'list'
})
