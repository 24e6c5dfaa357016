// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { createApp, h, nextTick, ref } from 'vue'
import type { Column } from './columns'
import RecordTable from './RecordTable.vue'

// Grants only what asks for no right, so the `day` column with its role keeps its place but shows
// empty cells.
vi.mock('../../core/permission', () => ({ granted: (role?: string) => !role }))

/**
 * The first and last rows share a name with another between them, so grouping has to bring them
 * together.
 */
const rows = [
  { Id: 1, staff: '林晓', day: '1日', money: 10 },
  { Id: 2, staff: '顾青', day: '1日', money: 20 },
  { Id: 3, staff: '林晓', day: '2日', money: 30 }
]
type Row = (typeof rows)[0]
const columns: Column<Row>[] = [
  { field: 'Id', label: '排行', value: (_, place) => place, shared: true },
  { field: 'staff', label: '员工', shared: true },
  { field: 'day', label: '日期', role: '报表' },
  { field: 'money', label: '金额', form: 'money', total: true }
]

/**
 * A cell that spans two lines gets `/2` behind its text; one that is covered from above is missing
 * from its line.
 */
const cells = (part: string) =>
  [...document.querySelectorAll(`.el-table__${part} tr`)].map(line =>
    [...line.querySelectorAll('td')].map(cell => cell.textContent.trim() + (cell.rowSpan > 1 ? `/${cell.rowSpan}` : ''))
  )

it('draws groups, sums and cells without a right, and gives ticked rows', async () => {
  const ticked = ref<readonly Row[]>([])
  const table = () =>
    h(RecordTable<Row>, {
      rows,
      columns,
      group: 'staff',
      ticked: ticked.value,
      'onUpdate:ticked': now => (ticked.value = now!)
    })
  createApp(table).mount(document.body.appendChild(document.createElement('div')))
  await nextTick()
  await nextTick()
  // The second line holds only the two cells that aren't shared. The last row gets place 2,
  // because places count groups here.
  expect(cells('body')).toEqual([
    ['/2', '1/2', '林晓/2', '', '10.00'],
    ['', '30.00'],
    ['', '2', '顾青', '', '20.00']
  ])
  expect(cells('footer')).toEqual([['', '合计', '', '', '60.00']])

  // Index 1 is the box of the second group, not of the second line, hence Id 2.
  document.querySelectorAll<HTMLInputElement>('.el-table__body input')[1]!.click()
  await nextTick()
  expect(ticked.value.map(({ Id }) => Id)).toEqual([2])
  // Emptying the list from outside has to clear the box as well.
  ticked.value = []
  await nextTick()
  await nextTick()
  expect(document.querySelectorAll('.el-table__body .is-checked')).toHaveLength(0)
})
