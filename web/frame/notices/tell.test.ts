// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import { readCallPack, readScanOrder } from './tell'

// Empty fields fall through to the next writing, quotes go at the two ends but stay inside the
// sentence, and a table number that can't be parsed, such as 'A1', becomes 0.
it.each([
  [{ text: '大厅-A1 呼叫服务员', roomid: 311 }, '大厅-A1 呼叫服务员', 311, ''],
  [{ line: ' "大厅-A1" ', roomId: '311', Kind: ' wait ' }, '大厅-A1', 311, 'wait'],
  [{ text: '', Text: '他说"好"了', RoomID: 'A1' }, '他说"好"了', 0, ''],
  ['"请来前台"', '请来前台', 0, ''],
  [null, '', 0, ''],
  [{}, '', 0, '']
])('the call %j reads "%s" of table %i, kind "%s"', (payload, line, roomid, kind) =>
  expect(readCallPack(payload as never)).toEqual({ line, roomid, kind })
)

it('reads both writings of a scanned order', () => {
  const order = { CateName: '大厅', RoomName: 'A1', roomId: 311, goodlist: [], goodids: '' }
  expect(readScanOrder(order as never)).toMatchObject({ catename: '大厅', roomname: 'A1', roomid: 311 })
})
