import { expect, it } from 'vitest'
import { specChanges, specsFault } from './listing'

const stored = [
  { Id: 901, UnionId: 11, SouId: 7, DesId: 901, GoodsNameCopy: '龙井' },
  { Id: 902, UnionId: 12, SouId: 7, DesId: 902, GoodsNameCopy: '白茶' }
]
const spec = (Id: number, GoodsNameCopy: string) => ({ Id, GoodsNameCopy })

it.each([
  ['nothing changed', [spec(902, '白茶'), spec(901, '龙井')], { delId: '', upId: [], addId: [] }],
  [
    'one renamed, one gone, one new',
    [spec(902, ' 安吉白茶 '), spec(903, '碧螺春')],
    {
      delId: '11',
      upId: [{ Id: 12, SouId: 7, DesId: 902, GoodsNameCopy: '安吉白茶' }],
      addId: [{ Id: 0, SouId: 7, DesId: 903, GoodsNameCopy: '碧螺春' }]
    }
  ],
  ['all gone', [], { delId: '11,12', upId: [], addId: [] }]
])('%s', (_case, typed, changes) => expect(specChanges(stored, typed, 7)).toEqual(changes))

it('two variants need two names', () => {
  expect(specsFault([])).toBe('请添加规格参数')
  expect(specsFault([spec(1, '小罐'), spec(2, '小罐 ')])).toBe('规格名称不能相同')
  expect(specsFault([spec(1, ''), spec(2, '小罐')])).toBeUndefined()
})
