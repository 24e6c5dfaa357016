/*
 * Pins how tag rows are grouped, and that a name is first cut by its width and then judged by its
 * length.
 */
import { expect, it } from 'vitest'
import { categoriesOf, fittingName, nameFault } from './tags'

it('rows become categories in the order in which they first come, also those without a tag', () => {
  const row = (ParentId: number, Id: number | null) => ({
    ParentId,
    p_Label_name: `类${ParentId}`,
    Id,
    Label_name: `签${Id}`
  })
  const categories = categoriesOf([row(2, 5), row(1, null), row(2, 3)])
  expect(categories.map(({ p_Label_name, tags }) => [p_Label_name, ...tags.map(({ Id }) => Id)])).toEqual([
    ['类2', 5, 3],
    ['类1']
  ])
})

// Thirteen Chinese characters are 26 wide, more than 24, so 12 stay; thirteen letters are 13 wide,
// stay whole and fail by length.
it.each([
  ['一二三四五六七八九十一二三', '一二三四五六七八九十一二', undefined],
  ['abcdefghijklm', 'abcdefghijklm', '长度不能超过12个字符'],
  ['abcdefghijkl', 'abcdefghijkl', undefined],
  ['  ', '  ', '名称不能为空']
])('"%s" typed as a name reads "%s": %s', (typed, name, fault) => {
  expect(fittingName(typed)).toBe(name)
  expect(nameFault(name)).toBe(fault)
})
