import type { MallCartLine } from '../../../contract'
import { wantedInCart, type Wanted } from '../buying/sums'

/** What the server keeps, with the quantity and the note that are typed here alone. */
export type CartLine = MallCartLine & { wanted: Wanted }

/** What was typed stays when the cart is read anew; all else is as the server has it now. */
export const keepTyped = (fresh: readonly MallCartLine[], before: readonly CartLine[]): CartLine[] =>
  fresh.map(line => {
    const known = before.find(({ Id }) => Id === line.Id)
    const wanted = wantedInCart(line)
    if (known) {
      wanted.memo = known.wanted.memo
      if (known.wanted.count !== Number(known.Num)) wanted.count = known.wanted.count
    }
    return { ...line, wanted }
  })

/** The ticked lines that are of the same supplier as the first of them. */
export function ofOneSupplier(ticked: readonly number[], lines: readonly CartLine[]) {
  const found = ticked.flatMap(id => lines.find(({ Id }) => Id === id) ?? [])
  return found.filter(({ StoreShopID }) => StoreShopID === found[0]!.StoreShopID)
}
