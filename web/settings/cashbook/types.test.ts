/*
 * Follows cashbook types through being typed, saved and read again. The tests chain the steps in
 * the order a save runs: a new row is put in, typed over and turned into what is sent, then the
 * saved row is settled and the list merged with what the server holds. What they guard is that
 * text typed in the meantime survives and that no row appears twice.
 */
import { expect, it } from 'vitest'
import type { CashbookType } from '../../../contract'
import { editing, refreshed, rowFault, toSave, withNewRow, withSaved, type TypeRow } from './types'

const type = (Id: number, Name: string): CashbookType => ({
  Id,
  Name,
  Isable: true,
  Type: 0,
  Sort: Id,
  CompID: 7,
  ShopID: 3
})
/**
 * Numbered from 1, so none of these counts as new: that takes an id below 0.
 */
const list = (...names: string[]): TypeRow[] => names.map((name, index) => ({ stored: type(index + 1, name) }))
/**
 * Keeps the same `stored` object, by which rowFault tells a row from the others.
 */
const typing = (row: TypeRow, Name: string): TypeRow => ({ ...row, typed: { ...editing(row.stored).typed!, Name } })

it('a second new row waits until the first one is saved', () => {
  const once = withNewRow(list('水电'), 1)
  expect(once.at(-1)).toMatchObject({ stored: { Type: 1 }, typed: { Name: '', Isable: true } })
  expect(toSave(once.at(-1)!).Id).toBe(0)
  // The very same array comes back, not a copy of it.
  expect(withNewRow(once, 1)).toBe(once)
  expect(withNewRow([], 0)).toHaveLength(1)
})

it('a second new row that is typed while the first one is saved is another type', () => {
  const row = typing(withNewRow([], 0)[0]!, '茶具')
  // `isSent` is what lets a second new row in beside the first.
  const rows = withNewRow([{ ...row, isSent: true }], 0)
  const typed = rows.map((each, at) => (at ? typing(each, '鲜花') : each))
  // The first row has nothing newer typed, so withSaved drops it and it comes back as number 1.
  // The second still has an empty stored name and can't be mistaken for it.
  const now = refreshed(withSaved(typed, row.stored.Id, toSave(row)), [type(1, '茶具')])
  expect(now.map(each => [toSave(each).Id, toSave(each).Name])).toEqual([
    [1, '茶具'],
    [0, '鲜花']
  ])
})

it('a type without a place in the order keeps none when its name is changed', () => {
  const stored = { ...type(1, '水电'), Sort: null } as unknown as CashbookType
  // The missing place passes through toSave as '' and is turned back into the stored null.
  expect(toSave(typing({ stored }, '电费'))).toEqual({ ...stored, Name: '电费' })
})

it('saving one row loses nothing that is typed in another, nor a new one', () => {
  const [first, second] = list('水电', '房租')
  const rows = withNewRow([typing(first!, '电费'), second!], 0)
  // The order and the stored names are the server's; what was typed follows its row by id, here
  // from first place to second.
  const now = refreshed(rows, [type(2, '租金'), type(1, '水电'), type(3, '采购')])
  expect(now.map(({ stored, typed }) => [stored.Name, typed?.Name])).toEqual([
    ['租金', undefined],
    ['水电', '电费'],
    ['采购', undefined],
    ['', '']
  ])
})

it.each([
  ['电费', undefined],
  ['水费', '水费']
])('a row that was saved as 电费 while %s stood in it goes on with that', (name, typed) => {
  const [first, second] = list('水电', '房租')
  const rows = withNewRow([typing(first!, name), second!], 0)
  const now = withSaved(rows, 1, type(1, '电费'))
  expect(now.map(row => [row.stored.Name, row.typed?.Name])).toEqual([
    ['电费', typed],
    ['房租', undefined],
    ['', '']
  ])
})

it('a new row goes once it is saved, but for what was typed meanwhile', () => {
  const [first] = list('水电')
  const row = typing({ stored: type(-1, '') }, '采购')
  expect(withSaved([first!, row], -1, toSave(row))).toEqual([first])
  // This row stays under -1 with 采购 as its stored name. That name is how refreshed finds it in
  // number 2, hands over the typed text and doesn't add the row again.
  const now = withSaved([first!, typing(row, '采购茶叶')], -1, toSave(row))
  expect(refreshed(now, [type(1, '水电'), type(2, '采购')]).map(each => each.typed?.Name)).toEqual([
    undefined,
    '采购茶叶'
  ])
})

// Names are compared without the blanks around them, and a row's own name doesn't count against
// it.
it.each([
  ['水电', undefined],
  [' 房租 ', '名称不能重复'],
  ['  ', '不能为空！'],
  ['采购', undefined]
])('the first of 水电 and 房租 as "%s": %s', (name, fault) => {
  const [first, second] = list('水电', '房租')
  const row = typing(first!, name)
  expect(rowFault(row, [row, second!])).toBe(fault)
})

it('a type that came without a name stands in the way of no other', () => {
  const [mine] = list('水电')
  // A null name reads as empty, and an empty name is refused before the comparison, so the two
  // can't meet.
  const nameless = { stored: { ...type(2, ''), Name: null } as unknown as CashbookType }
  expect(rowFault(mine!, [mine!, nameless])).toBeUndefined()
})

it('what is sent carries the shop and no blanks', () =>
  expect(toSave({ stored: type(1, '水电'), typed: { Name: ' 电费', Sort: 3, Isable: false } })).toEqual({
    ...type(1, '电费'),
    Sort: 3,
    Isable: false
  }))
