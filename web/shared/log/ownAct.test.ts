/*
 * Runs `isOwnAct` against made-up logs. True means done here, false means done elsewhere, and
 * undefined means that somebody has to be asked.
 */
import { expect, it, vi } from 'vitest'
import { formatDate } from '../../core/dates'
import { isOwnAct } from './ownAct'

// The shop's clock becomes the local one, so the days asked of the log need no server.
vi.mock('../../core/shopTime', () => ({ readShopTime: async () => {}, shopNow: () => new Date() }))

const at = Date.now()
/**
 * One second after the save unless told otherwise; -90,000 seconds is 25 hours earlier, too old to
 * count.
 */
const act = (by: string, amount: number, later = 1) => ({
  by,
  time: formatDate('YYYY-mm-dd HH:MM:SS', new Date(at + later * 1000)),
  amounts: [amount]
})

// what the log has, whether the record has changed by just the 60 that were sent, and what that tells
it.each([
  ['it was done here', [act('沈岚', 60)], true, true],
  ['here and at another desk', [act('顾青', 60), act('沈岚', 60)], false, true],
  ['only at another desk', [act('顾青', 60)], true, false],
  ['there, and here on another day', [act('沈岚', 60, -90_000), act('顾青', 60)], true, false],
  ['here, told without its amount', [act('沈岚', NaN)], true, true],
  ['here, but as much as nobody has sent', [act('沈岚', 40)], false, undefined],
  ['nowhere yet, though the record has changed', [], true, undefined],
  ['by whom nobody may read', undefined, true, undefined]
])('%s', async (_what, acts, isAll, isOwn) => {
  expect(await isOwnAct({ by: '沈岚', at }, async () => acts, [60], { isAll })).toBe(isOwn)
})
