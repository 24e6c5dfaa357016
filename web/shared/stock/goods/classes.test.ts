// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import type { ClassRecord, Result } from '../../../../contract'
import { newClass, useClasses } from './classes'

vi.mock('../../../core/say', () => ({ say: { error: vi.fn(), failure: vi.fn() } }))

const named = (ClassName: string): ClassRecord => ({ ...newClass(), ClassName })

it.each([
  ['comes', '绿茶'],
  ['fails', undefined]
])('a new name waits no longer for an overtaken list when the newest %s', async (_, name) => {
  // Holds the unsettled answer of each classRecords call in calling order, so the test picks which
  // load ends, how and when.
  const asked: { resolve: (names: string[]) => void; reject: (reason: Error) => void }[] = []
  const classes = useClasses({
    classes: async () =>
      ({ code: '1', result: { rows: [], total: 0 } }) as { code: '1'; result: Result<'goodsclass/GetList'> },
    classRecords: () =>
      new Promise((resolve, reject) =>
        asked.push({ resolve: names => resolve({ code: '1', result: names.map(named) }), reject })
      )
  })
  const overtaken = classes.reload()
  const newest = classes.reload()
  // Index 0 is the load that useClasses starts by itself and stays unanswered; the two reloads are
  // asked[1] and asked[2].
  if (name) asked[2]!.resolve([name])
  else asked[2]!.reject(new Error('no line'))
  // asked[1] is still open here, so this would hang if the overtaken reload waited for its own
  // answer.
  await Promise.all([overtaken, newest])
  // what comes late writes nothing
  asked[1]!.resolve(['红茶'])
  // A timer runs after the pending promise callbacks, so a late write would show in the records
  // below.
  await new Promise(resolve => setTimeout(resolve))
  expect(classes.records.map(({ ClassName }) => ClassName)).toEqual(name ? [name] : [])
})
