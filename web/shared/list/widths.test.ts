/*
 * Checks the three steps that give a table its column widths: what the texts need, how spare room
 * is shared between columns that stay, and how both react to the size of the window. The expected
 * pixels are worked out by hand from the constants of the measured code. Changing a padding or the
 * width of a form therefore changes them too.
 */
import { expect, it } from 'vitest'
import type { Column } from './columns'
import { leastWidth, lineWidths, useWidths, wholeWidths } from './widths'

// At 415 the outer columns leave 215. Two of 80 fit, and the other 55 are split into 27 and 28, so
// no pixel is lost.
it.each([
  ['all fit', 500, [100, 80, 80, 80, 100]],
  ['two of three stand whole and share what is left', 415, [100, 107, 108, 80, 100]],
  ['one stands whole', 300, [100, 100, 80, 80, 100]],
  ['none does', 270, [100, 80, 80, 80, 100]]
])('between columns that stay, %s', (_, room, widths) => {
  const columns = [100, 80, 80, 80, 100].map((width, index) => ({ width, stays: index % 4 === 0 }))
  expect(wholeWidths(columns, room)).toEqual(widths)
})

// Figures follow the widths for unmeasured text: 16 characters of 7.8 make 125 rounded up, and 26
// for the cell give 151. The long remark adds nothing to its 96, while the long name is held to
// 172 + 26.
it('a column holds what it shows in one line, but for long texts', () => {
  const rows = [
    {
      code: '6900000000014',
      name: '明前龙井',
      span: '1小时15分钟',
      memo: '靠窗，先上茶点，十点以前不要打扰客人',
      roomname: '湖心亭观景茶室三号厅南侧窗边',
      money: 999999.5
    },
    { code: '5A00000000158380', name: '冰糖', span: '50分钟', memo: '', roomname: '松风', money: 1 }
  ]
  const columns: Column<(typeof rows)[0]>[] = [
    { field: 'name', label: '商品' },
    { field: 'code', label: '商品条码', width: 120 },
    { field: 'span', label: '消费时长' },
    { field: 'memo', label: '备注', width: 96 },
    { field: 'roomname', label: '房间' },
    { field: 'money', label: '金额', form: 'money', width: 72, total: true }
  ]
  // the sum has one digit more than its parts, and the first column says whose sum it is
  expect(lineWidths(columns, rows, '本页合计金额')).toEqual([110, 151, 106, 96, 198, 101])
  // with a sign before it
  expect(lineWidths(columns, [{ ...rows[0]!, money: 1234567 }], '', field => field === 'money').at(-1)).toBe(115)
  expect(lineWidths(columns, [])).toEqual(columns.map(leastWidth))
})

it('a small window takes the space between the columns, and never a part of a time', () => {
  const columns: Column<{ name: string; at: string; money: number }>[] = [
    { field: 'name', label: '姓名', width: 100 },
    { field: 'at', label: '时间', form: 'time' },
    { field: 'money', label: '金额', form: 'money', kept: true }
  ]
  // 48 for marks leave 354 of 402, exactly 100 + 158 + 88 and 8 for the bar.
  const { measure, drawn } = useWidths({ columns: () => columns, rows: () => [], totals: () => '', marks: () => 48 })
  const widthsIn = (room: number) => {
    measure(room)
    return drawn.value.map(({ minWidth }) => minWidth)
  }
  // the last column is not covered by the bar that scrolls the rows
  expect(widthsIn(402)).toEqual([100, 158, 96])
  // One pixel less makes the table tight, which takes 8 from each column; a still smaller window
  // takes no more.
  expect(widthsIn(401)).toEqual([92, 150, 88])
  expect(widthsIn(200)).toEqual([92, 150, 88])
  expect(drawn.value.map(({ fixed }) => fixed)).toEqual(['left', undefined, 'right'])
})
