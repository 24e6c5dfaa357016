/*
 * Checks that leaving a page settles its open dialogs with nothing, and that none opens until it
 * is back.
 */
import { expect, it } from 'vitest'
import { makeDialogs } from './dialogs'

it('an answer that comes after its page was left opens nothing over the one that is shown', async () => {
  const dialogs = makeDialogs()
  const before = dialogs.open({})
  dialogs.leave()
  expect(await before).toBeUndefined()
  expect(await dialogs.open({})).toBeUndefined()
  expect(dialogs.shown).toEqual([])
  dialogs.comeBack()
  // Nobody calls `done` here, so awaiting this promise would never end.
  void dialogs.open({})
  expect(dialogs.shown).toHaveLength(1)
})
