// @vitest-environment happy-dom
import { expect, test } from 'vitest'
import type { CashbookEntry, CashbookTypeRow } from '../../../contract'
import { textOf } from '../../shared/form/wrong'
import { entryFault, typedEntry, typesFor, type TypedEntry } from './entries'

const entry: CashbookEntry = {
  Id: 5,
  BillCode: '20270101093000005',
  Type: 4,
  Name: '维修',
  Money: 80,
  PayWay: '现金,支票',
  MasterID: 12,
  MasterName: '沈岚',
  CreateTime: '2027-01-01T09:30:00',
  Memo: ''
}
const type = (Id: number, Name: string, Isable: 'true' | 'false') => ({ Id, Name, Isable }) as CashbookTypeRow

test('an entry keeps a type and a way that are offered no more', () => {
  const types = [type(1, '采购', 'true'), type(4, '维修', 'false')]
  expect(typesFor(types)).toEqual([[1, '采购']])
  // Type 4 is switched off, so its pair is built from the entry's own Type and Name and put after
  // the offered ones.
  expect(typesFor(types, entry)).toEqual([
    [1, '采购'],
    [4, '维修']
  ])
  // Type 1 is offered already and must not be listed twice.
  expect(typesFor(types, { ...entry, Type: 1 })).toEqual([[1, '采购']])
  expect(typedEntry(1, entry)).toMatchObject({ CreateTime: '2027-01-01 09:30:00', ways: ['现金', '支票'] })
  // For kind 0 the stored PayWay is ignored, not split.
  expect(typedEntry(0, entry).ways).toEqual([])
})

test('what is missing is said one after the other', () => {
  // typedEntry with kind 0 leaves ways empty, which gives the last fault once kind 1 is asked for.
  const typed: TypedEntry = { ...typedEntry(0, entry), Money: 0, Type: '', CreateTime: null }
  const said = [entryFault(1, typed)]
  // Object.assign fills the same object, so every pass keeps the earlier values and the next fault
  // in order comes up.
  for (const filled of [{ Money: 0.5 }, { Type: 4 }, { CreateTime: '2027-01-01 09:30:00' }, { ways: ['现金'] }])
    said.push(entryFault(1, Object.assign(typed, filled)))
  expect(said.map(textOf)).toEqual([
    '金额不能为空！',
    '记账类型不能为空！',
    '时间不能为空！',
    '收入方式不能为空！',
    undefined
  ])
  expect(entryFault(0, { ...typed, ways: [] })).toBeUndefined()
})
