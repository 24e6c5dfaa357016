import { expect, it } from 'vitest'
import { loadRegions, regionsIn } from './regions'

it('finds what lies in a region by the names that are stored', async () => {
  const regions = await loadRegions()
  const names = (...path: string[]) => regionsIn(regions, ...path).map(({ value }) => value)
  expect(names()).toContain('浙江省')
  expect(names('浙江省', '杭州市')).toContain('西湖区')
  expect(names('浙江省', '西湖区')).toEqual([])
  // addresses join the names with it
  expect(JSON.stringify(regions)).not.toContain('-')
})
