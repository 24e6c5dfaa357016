import { spawnSync } from 'node:child_process'
import { join } from 'node:path'
import { expect, it } from 'vitest'

it('builds no installer that could not reach its shop or update itself', () => {
  const env = {
    ...process.env,
    QL_STATIC_SERVER: 'https://shop.example/',
    QL_FEED_ROOT: ' ',
    QL_PUBLISHER_MAC: undefined
  }
  const { status, stderr } = spawnSync(process.execPath, [join(import.meta.dirname, 'installers.mjs')], { env })
  expect([status, String(stderr)]).toEqual([2, expect.stringContaining('QL_FEED_ROOT, QL_PUBLISHER_MAC')])
  expect(String(stderr)).not.toContain('QL_STATIC_SERVER')
})
