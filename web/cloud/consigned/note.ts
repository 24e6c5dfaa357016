import type { PurchaseBill, PurchaseBillLine } from '../../../contract'
import { inForm } from '../../core/inForm'

/** The goods of a bill as the server tells them; some have no code, and a price may be missing. */
export const linesIn = (found: readonly PurchaseBillLine[] | null) =>
  (found ?? []).map(line => inForm(line, { GoodsCode: '', GoodsPrice: 0 }))

/** What is said at the head of a delivery note. */
export type NoteHead = Partial<PurchaseBill>

export const noteTitle = ({ PurTotalMoney }: PurchaseBill) => (PurTotalMoney > 0 ? '补货详情' : '回货详情')

/** Among the records a note of goods that go back is written from the supplier's side. */
export function recordHead(record: PurchaseBill): NoteHead {
  if (record.PurTotalMoney > 0) return record
  const { WareShopName, CreateTime, BillCode, WareLinkMan, dinghuodianha, dizhi, Address, LinkMobile, zhidanren } =
    record
  return {
    WareShopName,
    CreateTime,
    BillCode,
    ShopName: WareShopName,
    LinkMan: WareLinkMan,
    LinkMobile: dinghuodianha,
    lianxidizhi: dizhi,
    dizhi: Address,
    dinghuodianha: LinkMobile,
    zhidanren
  }
}

/** What no number is counts for none. */
const quantityOf = ({ Number: quantity }: PurchaseBillLine) => parseFloat(String(quantity))
export const amountOf = (line: PurchaseBillLine) => (quantityOf(line) || 0) * line.GoodsPrice

/** The line under the goods: their number, without what is no number, and what they come to. */
export function noteSums(lines: readonly PurchaseBillLine[]) {
  const quantities = lines.map(quantityOf).filter(each => !isNaN(each))
  const sum = (numbers: number[]) => numbers.reduce((total, number) => total + number, 0)
  return {
    // what doubles leave behind is no quantity
    quantity: quantities.length ? String(Number(sum(quantities).toFixed(6))) : '',
    amount: sum(lines.map(amountOf)).toFixed(2)
  }
}
