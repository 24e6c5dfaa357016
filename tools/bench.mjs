// npm run bench [NAME ...]: speed and weight of the built system, as ratios and limits within one run; all of them, or
// those of tools/bench that are named. Wants a quiet machine.
import { fileURLToPath } from 'node:url'
import { chromium } from 'playwright-core'
import { build, preview } from 'vite'
import { bench as answers } from './bench/answers.mjs'
import { bench as board } from './bench/board.mjs'
import { bench as hub } from './bench/hub.mjs'
import { bench as login } from './bench/login.mjs'
import { bench as settled } from './bench/settled.mjs'
import { findBrowser } from './browser.mjs'

const root = fileURLToPath(new URL('..', import.meta.url))
process.chdir(root)
await build({ logLevel: 'error' })
const server = await preview({ logLevel: 'error' })
const address = server.resolvedUrls.local[0]

const benches = { login, answers, hub, board, settled }
const named = process.argv.slice(2)
let passed = true
for (const [name, bench] of Object.entries(benches)) {
  if (named.length && !named.includes(name)) continue
  console.log(`\n${name}`)
  // a browser each: nobody pays for what another left behind
  const browser = await chromium.launch({ executablePath: findBrowser() })
  passed = (await bench(browser, address)) && passed
  await browser.close()
}
await server.close()
process.exit(passed ? 0 : 1)
