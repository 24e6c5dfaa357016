/*
 * Checks a receipt from the server's answer down to the printed text. The receipt() helper lays a
 * case's changes over a standard bill, passes it through receiptData and receiptContent with a
 * fixed clock, and hands back the content. Most cases look at that content directly; those about
 * layout pass it on to receiptText and compare lines or the whole text. The last table tests
 * plainForTicket by itself, since names typed by people could otherwise act as printer tags.
 */
import { describe, expect, it } from 'vitest'
import type { PrintableBill, PrintedLine, PrintedMainBill, ReceiptSwitches } from '../../../contract'
import { receiptContent } from './receiptContent'
import { receiptData, type ReceiptRequest } from './receiptData'
import { receiptText } from './receiptText'
import { plainForTicket } from './ticketText'

const allOn: ReceiptSwitches = {
  zhuotai: true,
  stoptime: true,
  ruzuotime: true,
  buytype: true,
  ye: true,
  phone: true,
  address: true,
  goodmoney: true
}

/**
 * The three charges add up to 96 + 120 + 10 = 226, the receivable amount that the cases expect.
 * The vipcard of 0 makes it the bill of a walk-in.
 */
const bill: PrintedMainBill = {
  Id: 1,
  billcode: 'XF0001',
  roomid: 7,
  catename: '包间',
  roomname: '松风',
  MasterName: '林晓',
  checkMasterName: '沈岚',
  isfree: 0,
  orderdate: '2027-01-01T09:00:00',
  checkoutdate: '2027-01-01T11:05:00',
  timespan: '2小时',
  phraseMoney: 96,
  roomMoney: 120,
  serviceMoney: 10,
  vipcard: 0
}
/**
 * Spread over a bill, this turns the walk-in into a member, since a vipcard above 0 is what
 * counts.
 */
const member = { vipcard: 3, CardID: '8803', Money: 500.5 }
/**
 * An ispz of 1 marks a gift, which is listed apart and gets "(赠)" after its name.
 */
const line = (goods_id: number, GoodsName: string, price: number, quantity: number, ispz: 0 | 1 = 0): PrintedLine => ({
  goods_id,
  GoodsName,
  price,
  quantity,
  ispz
})
/**
 * Wraps each sum as a table of one row. In the cases below ds gives what was paid and ds4 the
 * member discount.
 */
const sums = (ds: number, ds3: number, ds4 = 0) => ({
  ds: [{ summoney: ds }],
  ds3: [{ summoney: ds3 }],
  ds4: [{ summoney: ds4 }]
})

interface Case extends Omit<Partial<PrintableBill>, 'bill'> {
  bill?: Partial<PrintedMainBill>
}
/**
 * The case is spread after the default sums, so a summoneytable that is present but undefined
 * removes them; leaving the key out keeps 200 and 226. The request works the same way.
 */
function receipt({ bill: of, ...printable }: Case = {}, request: Partial<ReceiptRequest> = {}) {
  const data = receiptData(
    { bill: [{ ...bill, ...of }], summoneytable: sums(200, 226), ...printable },
    {
      kind: '主账单',
      printType: false,
      shop: { ShopName: '山岚茶舍', ShopAddress: '湖滨路 18 号', PrintMobile: '0571-1' },
      switches: allOn,
      ...request
    }
  )
  // Months count from 0, so this is 1 January 2027, 11:06, the print time that the full text
  // expects.
  return receiptContent({ ...data, currentBill: data.currentBill! }, new Date(2027, 0, 1, 11, 6))
}

describe('the sums of a receipt', () => {
  // The two lines at 10 join into 2x10 at the place of the first, while the price of 15 and the
  // gift stay separate. In doubles 3 x 0.1 is 0.30000000000000004, so the 0.3 also checks the
  // rounding.
  it('adds up equal goods at one price and keeps gifts apart', () => {
    const detail = [
      line(1, '龙井', 10, 1),
      line(2, '瓜子', 0.1, 3),
      line(1, '龙井', 0, 1, 1),
      line(1, '龙井', 15, 1),
      line(1, '龙井', 10, 1)
    ]
    expect(receipt({ detail }).bill.goods).toEqual([
      { name: '龙井', count: '2x10', amount: 20 },
      { name: '瓜子', count: '3x0.1', amount: 0.3 },
      { name: '龙井(赠)', count: '1x0', amount: 0 },
      { name: '龙井', count: '1x15', amount: 15 }
    ])
  })

  // Each kind takes its total from another source: 200 from the sums, 206 from the payment, 88.5
  // from the request. The receivable amount stays 226 for all three.
  it.each([
    ['主账单', '实付款', '200'],
    ['免单', '免单金额', '206'],
    ['挂单', '挂单金额', '88.5']
  ] as const)('prints the total of a %s', (kind, totalName, total) => {
    const pay: PrintableBill['pay'] = [{ paytypeid: 6, paytypename: '免单', paymoney: 206 }]
    expect(receipt({ pay }, { kind, totalMoney: '88.5' })).toMatchObject({ totalName, total, receivable: '226' })
  })

  // Payments of 150 + 26 + 50 less the coupon of 26 make 200. A sum of 142 therefore means that 58
  // was given back. A sum of 0 is a real one and gives back 200, but a missing or null sum falls
  // back to 200 with nothing returned.
  it.each([
    ['goods were returned', sums(142, 226), '142', '58'],
    ['nothing was returned', sums(200, 226), '200', undefined],
    ['all of it was', sums(0, 226), '0', '200'],
    ['no sums came', undefined, '200', undefined],
    ['the sum is missing', { ds3: [{ summoney: 226 }] }, '200', undefined],
    ['its table is empty', { ds: [] }, '200', undefined],
    ['nobody knows it', { ds: [{ summoney: null }] }, '200', undefined]
  ])('names what was paid and what was given back: %s', (_case, summoneytable, total, returned) => {
    const pay: PrintableBill['pay'] = [
      { paytypeid: 0, paytypename: '现金', paymoney: 150 },
      { paytypeid: 9, paytypename: '优惠券', paymoney: 26 },
      { paytypeid: 8, paytypename: '会员金额', paymoney: 50 }
    ]
    const told = receipt({ pay, summoneytable })
    expect([told.total, told.returned]).toEqual([total, returned])
    expect(receiptText(told).includes(`退货金额:${returned}\n`)).toBe(returned !== undefined)
  })

  // Makes a pause of ten minutes plus the seconds between from and to. The minute needs two
  // digits, and must stay below 50 for the end to be a valid time.
  const pause = (minute: number, from: string, to: string) => ({
    startdate: `2027-01-01 10:${minute}:${from}`,
    enddate: `2027-01-01 10:${minute + 10}:${to}`
  })
  // Seconds are added up before whole minutes are taken: twice 10 min 30 s is 21, where cutting
  // each pause first would give 20. A list wins over the 7 minutes stored on the bill, even when
  // it comes to less than a minute and hides the line.
  it.each([
    ['two pauses of 10 min 30 s', [pause(10, '00', '30'), pause(30, '00', '30')], '21'],
    ['less than a minute', [{ startdate: '2027-01-01 10:00:00', enddate: '2027-01-01 10:00:59' }], undefined],
    ['no list of pauses', undefined, '7']
  ])('counts pauses: %s', (_case, pauseTime, paused) => {
    expect(receipt({ bill: { pauseTiming_Minutes: 7 }, pauseTime }).bill.paused).toBe(paused)
  })

  // The gaps of merged bills are added, and 0.1 + 0.2 must read 0.3. The manual discount of 20
  // must not change the result.
  it.each([
    ['the bill alone', 175, [], '175'],
    ['the bill with those merged into it', 0.1, [{ ...bill, Id: 2, bill_min_phrase_money: 0.2 }], '0.3'],
    ['a bill that has reached its minimum', 0, [], undefined]
  ])('tells by how much the minimum charge lifts %s', (_case, bill_min_phrase_money, MergeBill, gap) => {
    // whatever discounts have left to pay
    expect(receipt({ bill: { bill_min_phrase_money, yhMoney: 20 }, MergeBill }).minimumGap).toBe(gap)
  })

  // The total is 0.1 + 0.2 + 5 = 5.3 for the walk-in too, although the list has no member lines
  // and shows 0 for the coupon. For a member the list opens with the 12 from ds4.
  it('sums the discounts to the cent and names only those that the bill can have', () => {
    const discounts = { discountpoint: 0.1, yhMoney: 0.2, paymoney: 5 }
    const walkIn = receipt({ bill: discounts })
    expect(walkIn.discountTotal).toBe('5.3')
    expect(walkIn.discounts).toEqual([
      { name: '手动优惠', amount: 0.2 },
      { name: '营销活动优惠', amount: 0 },
      { name: '优惠卷抵扣', amount: 0 }
    ])
    const regular = receipt({ bill: { ...discounts, ...member }, summoneytable: sums(200, 226, 12) })
    expect(regular.discounts.map(({ amount }) => amount)).toEqual([12, 0.1, 0.2, 0, 5])
    expect(receipt().discountTotal).toBeUndefined()
  })

  // The type forbids null here, hence the cast. With the switch for payments on, they must come
  // out as an empty list and not as undefined.
  it('takes lists that are missing for empty ones', () => {
    const none = { detail: null, MergeBill: null, despositlog: null, pay: null, pauseTime: null } as unknown as Case
    expect(receipt(none)).toMatchObject({ total: '200', merged: [], payments: [] })
  })

  // A coupon is known by its type 9, whether that comes as a number or as a string.
  it('leaves coupons out of the payments', () => {
    const pay = [
      { paytypeid: 9, paytypename: '优惠券', paymoney: 5 },
      { paytypeid: '9' as unknown as 9, paytypename: '优惠券', paymoney: 5 },
      { paytypeid: 8, paytypename: '会员金额', paymoney: 20 }
    ] satisfies PrintableBill['pay']
    expect(receipt({ pay }).payments).toEqual([{ name: '会员余额', amount: '20' }])
  })
})

const switched = ['room', 'paused', 'timespan', 'payments', 'balance', 'phone', 'address'] as const
/**
 * Puts the fields of the bill beside those of the receipt, because the switched lines are spread
 * over both. An empty string counts as shown; only undefined is left out.
 */
const shown = ({ bill, ...rest }: ReturnType<typeof receipt>) =>
  switched.filter(name => ({ ...bill, ...rest })[name] !== undefined)

// The bill needs a member and a pause, or balance and paused would be missing whatever the
// switches say. The short form drops room, pause and duration even with their switches on.
it.each([
  ['every switch on', allOn, false, switched],
  ['no switch known', {}, false, []],
  ['a sale without a room', allOn, true, ['payments', 'balance', 'phone', 'address']]
])('shows the lines that the shop wants: %s', (_case, switches, printType, lines) => {
  expect(shown(receipt({ bill: { ...member, pauseTiming_Minutes: 5 } }, { switches, printType }))).toEqual(lines)
})

/**
 * The names carry tags, a line break and a lone "<" to show what becomes of them in the text. The
 * pick-up belongs to bill 2, so the main bill prints its heading for pick-ups with no row under
 * it.
 */
const rich: Case = {
  bill: { ...member, yhMoney: 6 },
  detail: [line(1, '<CB>龙井\n特级</CB>', 48, 2)],
  MergeBill: [{ ...bill, Id: 2, billcode: 'XF0002', roomname: 'A<2', isfree: 1 }],
  mergeBillDetail: [{ ...line(2, '瓜子', 12.5, 1), bill_id: 2 }],
  despositlog: [{ billid: 2, goodsname: '普洱饼', opertype: '领取', qty: 1 }],
  pay: [{ paytypeid: 0, paytypename: '现金', paymoney: 200 }]
}

// Compares every space and blank line, since the columns are lined up by padding alone.
it('writes the text of a cloud printer', () => {
  expect(receiptText(receipt(rich))).toBe(`
<CB>山岚茶舍
<C><N>--结账单--主账单
<L><N>--------------------------------
<L><N>单号:XF0001
<L><N>桌台/包间:包间\u00a0\u00a0-\u00a0\u00a0松风
<L><N>开单员工:林晓
<L><N>结账员工:沈岚
<L><N>开单时间:2027-01-01 09:00:00
<L><N>暂停时长:--
<L><N>结账时间:2027-01-01 11:05:00
<L><N>计费时长:2小时
<L><N>--------------------------------
<L><N>商品            数量x单价  金额
<L><N>龙井 特级            2x48  ¥96.00
<L><N>--------------------------------


<L><N>--------------------------------
<L><N><BR>寄存商品            领取数量

<L><N>--------------------------------
<L><N>商品总额:96元
<L><N>包间费:120元
<L><N>服务费:10元

<C><N>--子账单--
<L><N>--------------------------------
<L><N>单号:XF0002
<L><N>桌台/包间:包间\u00a0\u00a0-\u00a0\u00a0A＜2
<L><N>开单员工:林晓
<L><N>免单员工:沈岚
<L><N>开单时间:2027-01-01 09:00:00
<L><N>暂停时长:--
<L><N>结账时间:2027-01-01 11:05:00
<L><N>计费时长:2小时
<L><N>商品            数量x单价  金额
<L><N>瓜子            1x12.5  ¥12.50


<L><N>--------------------------------
<L><N><BR>寄存商品            领取数量
<L><N>普洱饼         领取x1

<L><N>--------------------------------
<L><N>商品总额:96元
<L><N>包间费:120元
<L><N>服务费:10元


<L><N>会员折扣:--
<L><N>积分抵现:--
<L><N>手动优惠:6
<L><N>营销活动优惠:--
<L><N>优惠卷抵扣:--
<L><N>--------------------------------
<L><N>应收金额:226
<L><N>最低消费差价:--
<L><N>优惠总金额:6
<CB>实付款:200
<L><N>现金:200
<L><N>会员卡号:8803
<L><N>会员余额:500.5
<L><N>联系电话:0571-1
<L><N>门店:湖滨路 18 号
<L><N>打印时间:2027-01-01 11:06:00
<L><N>--------------------------------
`)
})

// With no room, no switches and the short form, a field without a value still prints its label
// with "--". Splitting into lines makes each expectation match a whole line.
it('keeps the lines that the short form has nothing for', () => {
  const text = receiptText(receipt({ bill: { roomid: 0 } }, { kind: '免单', printType: true, switches: {} }))
  for (const line of ['单号：--', '桌台/包间:--', '--', '计费时长:--', '包间费:--', '会员卡号:--', '门店:--']) {
    expect(text.split('\n')).toContain(`<L><N>${line}`)
  }
  expect(text).toContain('<CB>免单金额226\n\n<L><N>会员卡号')
  expect(text).toContain('金额\n\n\n<L><N>商品总额')
  expect(text).not.toMatch(/会员折扣|积分抵现/)
})

// Taking the inner tag out of "<C<B>B>" would leave a working "<CB>", so brackets that remain
// become full-width. Line breaks and control characters turn into one space per run.
it.each([
  ['龙井<BR>', '龙井'],
  ['<C<B>B>大字', '＜CB＞大字'],
  ['<R>a</R>\r\nb', 'a b'],
  ['年份<5年', '年份＜5年'],
  ['少糖\u001b@\u0010\u0014', '少糖 @ '],
  [null, '']
])('lets no name change a ticket: %j', (name, plain) => expect(plainForTicket(name)).toBe(plain))
