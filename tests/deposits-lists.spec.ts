/*
 * Hands testList the descriptions of five deposit pages: the endpoint, the request of the first
 * load, and filters as label, input and the request fields that follow from it. The paging and the
 * week's dates are shared by spreading.
 */
import { daysAgo, testList } from './lists'

/**
 * The cast keeps a pair of literal names, which TypeScript would otherwise widen to string[].
 */
const paging = { paging: ['pageindex', 'pagesize'] as ['pageindex', 'pagesize'], keepsPage: true }
const week = { startdate: daysAgo(7), enddate: daysAgo(0) }
const first = { pageindex: 1, pagesize: 20 }

testList('/deposit1', {
  endpoint: 'deposit/GetSearchdeposit_goods',
  first: { ...first, key: '' },
  filters: [['请输入商品名称', ' 没有 ', { key: '没有' }]],
  ...paging
})

// Words chosen on the page go out as codes: 已经过期 is expected as '-1', 已取完 as '2'.
testList('/deposit2', {
  endpoint: 'deposit/GetDepositOrder',
  first: { ...first, ...week, operuser: '0', telphone: '', expiredays: '0', goodsname: '', state: '-1' },
  filters: [
    ['寄存时间起', '2026-02-03', { startdate: '2026-02-03' }],
    ['寄存时间止', '2026-02-04', { enddate: '2026-02-04' }],
    ['寄存员工', '林晓', { operuser: 13 }],
    ['姓名/手机号', '139', { telphone: '139' }],
    ['即将过期', '已经过期', { expiredays: '-1' }],
    ['请输入商品名称', '茶', { goodsname: '茶' }],
    ['状态', '已取完', { state: '2' }]
  ],
  ...paging
})

testList('/deposit3', {
  endpoint: 'deposit/GetSearchdepositpeople',
  first: { ...first, key: '' },
  filters: [['姓名/手机号', '没有', { key: '没有' }]],
  ...paging
})

testList('/deposit4', {
  endpoint: 'deposit/GetDepositRecieve',
  first: { ...first, ...week, goodsname: '', telphone: '', opertype: '寄存' },
  filters: [
    ['寄存时间起', '2026-02-03', { startdate: '2026-02-03' }],
    ['寄存时间止', '2026-02-28', { enddate: '2026-02-28' }],
    ['请输入商品名称', '茶', { goodsname: '茶' }],
    ['姓名/手机号', '139', { telphone: '139' }]
  ],
  ...paging
})

// The endpoint of /deposit4 again, told apart by opertype. An end of 2026-02-28 goes out as
// 2026-03-01, across the end of a month.
testList('/deposit5', {
  endpoint: 'deposit/GetDepositRecieve',
  // the day after the last one
  first: { ...first, startdate: daysAgo(7), enddate: daysAgo(-1), goodsname: '', telphone: '', opertype: '领取' },
  filters: [
    ['时间起', '2026-02-03', { startdate: '2026-02-03' }],
    ['时间止', '2026-02-28', { enddate: '2026-03-01' }]
  ],
  ...paging
})
