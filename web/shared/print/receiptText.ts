/*
 * Joins one string with line feeds, in which a printed line starts with its layout tags and its
 * text has been through `plainForTicket`. The main bill runs through `head`, `goods` and `sums` in
 * that order, each merged bill then does the same, and discounts, totals and payments close the
 * receipt.
 */
import { shortest, type BillPart, type ReceiptContent } from './receiptContent'
import { plainForTicket, ticketRule } from './ticketText'

/**
 * The tags go in front after the text is cleaned, so a shop name holding "<CB>" loses it while the
 * layout's own tags stay.
 */
const line = (text: string, tags = '<L><N>') => tags + plainForTicket(text)
const rule = line(ticketRule)
const none = '--'
const gap = ' '.repeat(12)

/** A receipt in the text form of the cloud printers: what it leaves out keeps its line and says "--". */
export function receiptText(receipt: ReceiptContent) {
  const { bill, merged, discounts, payments } = receipt
  // `??` puts "--" only for null or undefined, whereas a discount of 0 prints "--" too. The line
  // for returned goods drops out at 0, and without payments one blank line stands in their place.
  return [
    '',
    line(receipt.shop, '<CB>'),
    line(`--结账单--${receipt.kind}`, '<C><N>'),
    ...head(bill),
    rule,
    ...goods(bill),
    ...(bill.goods.length ? [rule] : []),
    ...sums(bill),
    '',
    ...merged.flatMap(part => [line('--子账单--', '<C><N>'), ...head(part), ...goods(part), ...sums(part), '']),
    '',
    ...discounts.map(({ name, amount }) => line(`${name}:${amount ? shortest(amount) : none}`)),
    rule,
    line(`应收金额:${receipt.receivable}`),
    line(`最低消费差价:${receipt.minimumGap ?? none}`),
    line(`优惠总金额:${receipt.discountTotal ?? none}`),
    ...(receipt.returned ? [line(`退货金额:${receipt.returned}`)] : []),
    line(`${receipt.totalName}${receipt.kind === '免单' ? '' : ':'}${receipt.total}`, '<CB>'),
    ...(payments?.length ? payments.map(({ name, amount }) => line(`${name}:${amount}`)) : ['']),
    line(`会员卡号:${receipt.card ?? none}`),
    line(`会员余额:${receipt.balance ?? none}`),
    line(`联系电话:${receipt.phone ?? none}`),
    line(`门店:${receipt.address ?? none}`),
    line(`打印时间:${receipt.printed}`),
    rule,
    ''
  ].join('\n')
}

/**
 * A missing opening time prints a bare "--" without its label; the other optional fields keep
 * theirs.
 */
const head = (part: BillPart) => [
  rule,
  line(part.billcode === undefined ? `单号：${none}` : `单号:${part.billcode}`),
  line(`桌台/包间:${part.room ?? none}`),
  line(`开单员工:${part.opener}`),
  line(`${part.closing}员工:${part.closer}`),
  line(part.opened === undefined ? none : `开单时间:${part.opened}`),
  line(`暂停时长:${part.paused ?? none}`),
  line(`结账时间:${part.closed}`),
  line(`计费时长:${part.timespan ?? none}`)
]

/**
 * An amount of 18 prints as "¥18.00".
 */
const goods = (part: BillPart) => [
  line(`商品${gap}数量x单价  金额`),
  ...part.goods.map(({ name, count, amount }) => line(`${name}${gap}${count}  ¥${amount.toFixed(2)}`))
]

/**
 * Undefined `pickups` leave the block out, but an empty list would still print its heading and
 * both rules.
 */
const sums = ({ pickups, phraseMoney, roomMoney, serviceMoney }: BillPart) => [
  '',
  '',
  ...(pickups
    ? [
        rule,
        line(`寄存商品${gap}领取数量`, '<L><N><BR>'),
        ...pickups.map(({ name, way, quantity }) => line(`${name}${' '.repeat(9)}${way}x${quantity}`)),
        '',
        rule
      ]
    : []),
  line(`商品总额:${phraseMoney}元`),
  line(`包间费:${roomMoney === undefined ? none : `${roomMoney}元`}`),
  line(`服务费:${serviceMoney === undefined ? none : `${serviceMoney}元`}`)
]
