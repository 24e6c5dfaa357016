/*
 * Checks how labels are grouped, chosen one per group and joined into names again.
 */
import { expect, it } from 'vitest'
import { groupLabels, selectedNames, selectLabel } from './labels'

const row = (Id: number | null, Label_name: string, p_Label_name: string, ParentId = 1) => ({
  Id,
  Label_name,
  p_Label_name,
  ParentId
})
/**
 * The name 浓淡 stands under parents 1 and 3 and so makes two groups; the row without an Id is left
 * out.
 */
const rows = [
  row(1, '淡', '浓淡'),
  row(2, '壶', '器皿', 2),
  row(3, '浓', '浓淡'),
  row(null, '无', '浓淡'),
  row(4, '温', '浓淡', 3)
]

it('groups labels by name and parent, one chosen in each', () => {
  const groups = groupLabels(rows, '淡,旧')
  expect(groups.map(({ labels }) => labels.map(({ Label_name }) => Label_name))).toEqual([['淡', '浓'], ['壶'], ['温']])
  const chosen = selectLabel(groups, groups[1]!, 2)
  expect(selectedNames(chosen)).toBe('淡,壶')
  // 浓 replaces 淡 within its group, while 壶 in the other stays chosen.
  expect(selectedNames(selectLabel(chosen, chosen[0]!, 3))).toBe('浓,壶')
})
