/**
 * Does some work at the front desk, as a cashier finds it in the demo shop at its start, and gives what comes of it.
 * `prepare` is called before the login, with the page and what steers the shop.
 */
export async function atDesk(browser, address, work, prepare) {
  const steer = (name, body = {}) =>
    fetch(new URL(`stand-in/${name}`, address), {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify(body)
    })
  /** Before the page begins anew: nothing lies over the desk then. */
  const noAnnouncement = () =>
    steer('next', { endpoint: 'Announce/GetList', body: { code: '1', result: { rows: [] } } })
  await steer('reset')
  const context = await browser.newContext({ viewport: { width: 1360, height: 800 } })
  try {
    const page = await context.newPage()
    await prepare?.(page, steer)
    await noAnnouncement()
    await page.goto(`${address}#/login`)
    await page.getByLabel('账号', { exact: true }).fill('cashier')
    await page.getByLabel('密码', { exact: true }).fill('demo1234')
    await page.getByRole('button', { name: '进入收银' }).click()
    await page.locator('.room-card').first().waitFor()
    return await work({ page, context, steer, noAnnouncement })
  } finally {
    await context.close()
    await steer('reset')
  }
}

/** The page's memory and elements, once everything that is gone has been taken away. */
export async function settledMemory(context, page) {
  const client = await context.newCDPSession(page)
  return async () => {
    // nodes that are gone take their listeners along only in the next round
    for (let round = 0; round < 3; round++) {
      await client.send('HeapProfiler.collectGarbage')
      await page.waitForTimeout(200)
    }
    const { usedSize } = await client.send('Runtime.getHeapUsage')
    return { usedSize, ...(await client.send('Memory.getDOMCounters')) }
  }
}
