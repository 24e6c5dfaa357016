/*
 * Runs a small house through readHouse and targetsIn, as a move to another table does, and
 * compares the free rooms, the rules and the preferred rule.
 */
import { expect, it } from 'vitest'
import { readHouse, targetsIn, type House } from './targets'

/**
 * The other billings may be null here, though rulesFor splits them as text: readHouse has to come
 * first.
 */
const category = (Id: number, default_billing_type: number, other_billings: string | null) =>
  ({ Id, name: '', roomtype: 3, default_billing_type, other_billings }) as House['cates'][number]
const house: House = {
  cates: [category(1, 2, '12,3'), category(2, 0, '1'), category(3, 1, null)],
  rooms: [
    { Id: 11, name: '松风', category_id: 1, state: 1 },
    { Id: 12, name: '竹里', category_id: 1, state: 0 },
    { Id: 13, name: '梅坞', category_id: 1, state: 3 },
    { Id: 21, name: '云栖', category_id: 2, state: 2 }
  ]
}
/**
 * Rule 1 must not slip in through the '12' of category 1, and 12 stays ahead of 2.
 */
const rules = [12, 1, 2, 3].map(Id => ({ Id, Name: `规则${Id}` }))

it.each([
  ['free rooms, and its rules by their whole numbers in the order of the shop', 1, [12], [12, 2, 3], 2],
  ['no rule by itself, where it has none of its own', 2, [], [1], ''],
  ['its own rule alone, where it names no others', 3, [], [1], 1],
  ['nothing before it is chosen', '', [], [], '']
] as const)('a category offers %s', (_what, id, rooms, ruleIds, rule) => {
  const offered = targetsIn(readHouse(house), id, rules)
  expect([offered.rooms.map(room => room.id), offered.rules.map(({ Id }) => Id), offered.rule]).toEqual([
    rooms,
    ruleIds,
    rule
  ])
})
