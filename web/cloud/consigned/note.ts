import type { PurchaseBill, PurchaseBillLine } from '../../../contract'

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

export const amountOf = ({ Number: quantity, GoodsPrice }: PurchaseBillLine) => quantity * GoodsPrice

/** The line under the goods: their number, without what is no number, and what they come to. */
export function noteSums(lines: readonly PurchaseBillLine[]) {
  const quantities = lines.map(({ Number: quantity }) => parseFloat(String(quantity))).filter(each => !isNaN(each))
  const sum = (numbers: number[]) => numbers.reduce((total, number) => total + number, 0)
  return {
    // what doubles leave behind is no quantity
    quantity: quantities.length ? String(Number(sum(quantities).toFixed(6))) : '',
    amount: sum(lines.map(amountOf)).toFixed(2)
  }
}
