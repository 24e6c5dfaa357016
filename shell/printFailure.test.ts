/*
 * Pins the Chinese sentence that comes from a reason, a wanted name and the printers there are.
 */
import { expect, test } from 'vitest'
import { printFailure } from './printFailure'

const printers = [{ name: 'Receipt_80' }]

// In the first row the missing name decides; its English reason is never looked up.
test.each([
  ['Invalid deviceName provided', '后厨小票机', printers, '没有找到打印机“后厨小票机”'],
  ['No printers available', '', [], '没有找到打印机'],
  ['Print job canceled', 'Receipt_80', printers, '这张小票的打印被取消了'],
  ['ENOSPC: no space left on device, write', 'Receipt_80', printers, '这台电脑的磁盘已满，请清理后再打印'],
  ['E42', '', printers, '打印机没有接受这张小票（E42）'],
  ['', 'Receipt_80', printers, '打印机没有接受这张小票']
])('%s on "%s"', (reason, printer, printers, told) => expect(printFailure(reason, printer, printers)).toBe(told))
