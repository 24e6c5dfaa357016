/*
 * Checks the sums under a delivery note and the head of a recorded one, where the sign of the
 * total decides whose side it is written from.
 */
import { expect, it } from 'vitest'
import type { PurchaseBill } from '../../../contract'
import { noteSums, recordHead } from './note'

const line = (Number: number, GoodsPrice: number) => ({ GoodsCode: '1', GoodsName: '', Number, GoodsPrice })

// An empty quantity is left out of the count and adds 0 to the amount. Adding -0.1 and -0.2 leaves
// a tail in doubles, which must not show in "-0.3".
it.each([
  ['no lines', [], '', '0.00'],
  ['amounts are added before they are rounded', [line(3, 1.1), line(2, 0.5)], '5', '4.30'],
  ['parts of a piece', [line(1.5, 1.005), line(2, 1.005)], '3.5', '3.52'],
  ['what is no number counts nothing', [line('2' as never, 1), line('' as never, 4)], '2', '2.00'],
  ['goods that go back', [line(-0.1, 10), line(-0.2, 10)], '-0.3', '-3.00']
])('the total of a note: %s', (_name, lines, quantity, amount) => {
  expect(noteSums(lines)).toEqual({ quantity, amount })
})

it('the record of goods that went back names the supplier as the customer, with its contacts', () => {
  const record = {
    PurTotalMoney: -84,
    WareShopName: '供应商',
    ShopName: '茶楼',
    LinkMobile: '138',
    WareLinkMan: '周仓',
    dinghuodianha: '139',
    dizhi: '茶汇路',
    Address: '湖滨路',
    biaoti: '回货单'
  } as PurchaseBill
  expect(recordHead(record)).toMatchObject({
    ShopName: '供应商',
    LinkMan: '周仓',
    LinkMobile: '139',
    lianxidizhi: '茶汇路',
    dizhi: '湖滨路',
    dinghuodianha: '138'
  })
  // A partial match overlooks extra fields, so the dropped title needs a check of its own.
  expect(recordHead(record).biaoti).toBeUndefined()
  expect(recordHead({ ...record, PurTotalMoney: 84 }).biaoti).toBe('回货单')
})
