/*
 * Checks that amounts from the server land in the right column and are added up correctly on the
 * report and goods pages. A table pairs an address with the endpoint it reads, a made-up answer
 * and the texts that must appear. The test walks through that table, preparing the answer before
 * it opens the address. The bill list comes last and by itself, because its sums are checked after
 * a change of tab.
 */
import type { Endpoints } from '../contract'
import { expect, login, test } from './shop'

// No two amounts, and no two sums of them, are the same: one that is left out, or stands for another, is seen.
const bill = {
  Id: 1,
  billcode: 'XF01',
  phraseMoney: 1000,
  roomMoney: 200,
  serviceMoney: 30,
  discount: 1,
  discountroom: 2,
  discountservice: 4,
  yhMoney: 8,
  discountpoint: 16,
  discountactivity: 32,
  paymoney: 64,
  zdxf: 5,
  realMoney: 1108,
  Expr1: 500,
  isfree: 0
}
/**
 * Stock is valued at XPrice: 11 * 30 = 330, while Price 70 must stay out of it.
 */
const goods = { Id: 1, GoodsID: '000001', GoodsName: '茶', Price: 70, XPrice: 30, StockNum: 11, isKcjs: true }

/** What an address answers, and what the page makes of it. */
const pages: [address: string, endpoint: keyof Endpoints, result: object | string, texts: string[]][] = [
  [
    '/yy_jymx',
    'Report/GetBillsS',
    JSON.stringify({ bills: [bill], total: 1 }),
    [
      '包间消费 服务消费 商品消费 最低消费差 应收金额 优惠总金额 实收金额',
      '200.00 30.00 1000.00 5.00 1230.00 127.00 608.00'
    ]
  ],
  [
    '/consumehistory',
    'Report/Get_room_bill',
    JSON.stringify({ bills: [bill], total: 1 }),
    ['商品消费 包间费用 服务费用 最低消费差 会员折扣 手动优惠', '1000.00 200.00 30.00 0.00 7.00 8.00', '608.00']
  ],
  [
    '/realdata',
    'Report/GetRealData',
    { realdata: [{ yye: 1000, gdje: 200, mdje: 30, xzje: 4, hyczsr: 5 }], detailst: [] },
    ['实际营业额 ? 774', '挂单金额 200 会员充值收入 5']
  ],
  [
    '/billreportrealdata',
    'BiLLReport/GetTodayBillData',
    {
      realdata: [
        {
          totalcheckoutmoney: 1,
          gdmoney: 2,
          writeoffmoney: 3,
          freemoney: 4,
          phasemoney: 5,
          roommoney: 6,
          serviceMoney: 7
        }
      ],
      list: [bill, { ...bill, Id: 2, serviceMoney: 31 }]
    },
    [
      '结账总金额 ￥1.00',
      '挂单总金额 ￥2.00',
      '销账总金额 ￥3.00',
      '免单总金额 ￥4.00',
      '商品费用 5.00元 包间费 6.00元 服务费 7.00元',
      '1000.00 200.00 30.00 1230.00',
      '预计收入 2461.00元'
    ]
  ],
  [
    '/hy_cztj',
    'Report/GetMemCardCZ_TJ',
    {
      realdata: [
        { cardid: '1', paymoney: 1000, realmoney: 1230, zsmoney: 200, czcount: 4, avgmoney: 250 },
        { cardid: '2', paymoney: 500, realmoney: 600, zsmoney: 70, czcount: 1, avgmoney: 500 }
      ]
    },
    ['充值总金额 1500 充值总次数 5 赠送总金额 270', '1030.00 4 250.00 200.00', '1560.00 5 270.00']
  ],
  [
    '/gdreport',
    'BiLLReport/GetcheckoutBills',
    { rows: [bill, { ...bill, Id: 2, realMoney: 7 }], total: 2 },
    ['1108.00', '1115.00']
  ],
  ['/goodslist', 'GoodsList/GetList', { rows: [goods], total: 1 }, ['￥30 11 ￥330.00 ￥70.00']],
  ['/activity', 'GoodsList/GetList', { rows: [goods], total: 1 }, ['11 ￥30 ￥330 ￥70']],
  ['/realgoods', 'GoodsList/GetRealgoods', { ds: [{ a1: 1, a2: 2, a3: 3 }] }, ['库存总值 3']]
]

// The expected figures follow from the made-up bill. Due is 1000 + 200 + 30 = 1230, the discounts
// are 1 + 2 + 4 + 8 + 16 + 32 + 64 = 127, and received is 1108 - 500 = 608. On the real-time page
// 1000 - 200 - 30 + 4 = 774 leaves out the 5 of the member top-ups.
test('each amount stands, and is added up, where it belongs', async ({ page, shop }) => {
  await login(page)
  const main = page.getByRole('main')
  for (const [address, endpoint, result, texts] of pages) {
    await shop.next(endpoint, { body: { code: '1', result } })
    await page.goto(`#${address}`)
    // A soft check lets the remaining addresses run after a failure, and its message names the
    // address. The inner text keeps a gap between table cells, which the plain text content would
    // run together.
    for (const text of texts) await expect.soft(main, address).toContainText(text, { useInnerText: true })
  }
  await page.goto('#/billreportphasebill')
  // The list has to be there before the next answer is prepared, or its first request could use
  // that answer up.
  await expect(main).toContainText('商品销售')
  const rows = [bill, { ...bill, Id: 2, phraseMoney: 1003 }]
  await shop.next('BiLLReport/GetBills', { body: { code: '1', result: { rows, total: 2 } } })
  await page.getByRole('tab', { name: '挂单' }).click()
  // Sums over both bills: 2 * (200 + 30) = 460, 1000 + 1003 = 2003, 2 * 8 = 16 and 2 * 32 = 64.
  // The last is 2003 + 460 less twice the discounts 1 + 2 + 4 + 8 + 16 + 32 = 63, which makes
  // 2337.
  await expect(main).toContainText('460.00 2003.00 0.00 16.00 64.00 2337.00', { useInnerText: true })
})
