/*
 * Runs the lookups against the real region data, so the names used here must exist in that
 * package.
 */
import { expect, it } from 'vitest'
import { loadRegions, regionsIn, regionsNamed } from './regions'

it('finds what lies in a region by the names that are stored', async () => {
  const regions = await loadRegions()
  const names = (...path: string[]) => regionsIn(regions, ...path).map(({ value }) => value)
  expect(names()).toContain('浙江省')
  expect(names('浙江省', '杭州市')).toContain('西湖区')
  // The district lies under a city, so a path that skips the city finds nothing.
  expect(names('浙江省', '西湖区')).toEqual([])
  expect(regionsNamed(regions, '上城')).toEqual([['浙江省', '杭州市', '上城区']])
  expect(regionsNamed(regions, '西湖区').length).toBeGreaterThan(1)
  // addresses join the names with it
  expect(JSON.stringify(regions)).not.toContain('-')
})
