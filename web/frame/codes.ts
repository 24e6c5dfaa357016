import type { Right } from '../../contract'
import type { IconName } from '../shared/kit/icons'

/** No top tab, no entry of the sub-bar is marked. */
export const noTab = 1000
export const noEntry = 2000

interface TopTab {
  label: string
  icon: IconName
  code: number
  role: Right
}

/** The side column, in its order. Accounts of the warehouse kind have no front desk. */
export const topTabs: TopTab[] = [
  { label: '营业', icon: 'desk', code: 0, role: '0' },
  { label: '账单', icon: 'bills', code: 6, role: '4' },
  { label: '报表', icon: 'reports', code: 13, role: '3' },
  { label: '会员', icon: 'members', code: 2, role: '1' },
  { label: '库存', icon: 'stock', code: 3, role: '2' },
  { label: '营销', icon: 'marketing', code: 4, role: '5' },
  { label: '财务', icon: 'finance', code: 11, role: '7' },
  { label: '设置', icon: 'settings', code: 12, role: '8' }
]

export interface MoreLine {
  label: string
  role: Right
  /** Only accounts of this kind have it. */
  account?: 'shop' | 'warehouse'
  /** The top-tab code of an area, which opens with its bar, or the address of a single page. */
  opens: number | string
}

/** What no tab and no other click leads to, in groups. A line shows once its page is there. */
export const more: { title: string; lines: MoreLine[] }[] = [
  {
    title: '营业',
    lines: [
      { label: '零售柜台', role: '0', account: 'shop', opens: 1 },
      { label: '交班管理', role: '0:5:2', opens: '/jiaobanindex' }
    ]
  },
  {
    title: '库存',
    lines: [
      { label: '库存统计', role: '2', opens: '/StockAppropriationindex' },
      { label: '商品列表', role: '2', opens: '/activity' },
      { label: '仓库库存', role: '2', account: 'warehouse', opens: 14 },
      { label: '云仓库存', role: '2:5', account: 'shop', opens: '/sharedinvebtory' }
    ]
  },
  {
    title: '报表',
    lines: [
      { label: '点单统计', role: '3:1:0', opens: '/yg_ddtj' },
      { label: '预订来源统计', role: '3:6:0', opens: '/yd_ydlytj' },
      { label: '员工预订统计', role: '3:6:1', opens: '/yd_ygydtj' },
      { label: '云仓统计', role: '3:3:3', opens: '/sp_fctj' }
    ]
  },
  {
    title: '财务',
    lines: [{ label: '薪资考勤设置', role: '7:1:3', opens: '/employeeExpenses' }]
  },
  {
    title: '商城',
    lines: [
      { label: '供应商商城', role: '2', account: 'shop', opens: 9 },
      { label: '卖家中心', role: '2', account: 'warehouse', opens: 10 },
      { label: '卖家商品', role: '2', account: 'warehouse', opens: 15 }
    ]
  },
  {
    title: '管理',
    lines: [
      { label: '优惠券概览', role: '5:2:0', opens: '/couponindex' },
      { label: '微服务', role: '6', opens: 5 },
      { label: '系统参数', role: '8:0', opens: '/setupindex' }
    ]
  }
]

/** The frame starts with the first of these top-tab codes that the operator may see. */
export const firstTabs: { role: Right; code: number }[] = [
  { role: '0', code: 0 },
  { role: '1', code: 2 },
  { role: '2', code: 3 },
  { role: '3', code: 13 },
  { role: '4', code: 6 },
  { role: '5', code: 4 },
  { role: '6', code: 55 },
  { role: '7', code: 11 },
  { role: '8', code: 12 }
]

/** What a top-tab code marks and opens. The settings (12) choose their page by the operator's rights. */
export const topCodes: Record<number, { tab: number; tab2?: number; path: string }> = {
  0: { tab: 0, tab2: 0, path: '/index3' },
  1: { tab: 1, tab2: 32, path: '/retail' },
  2: { tab: 2, tab2: 11, path: '/realmemberindex' },
  3: { tab: 3, tab2: 28, path: '/realgoods' },
  4: { tab: 4, tab2: 26, path: '/memberMsgIndex' },
  5: { tab: 5, path: '/microIndex' },
  6: { tab: 6, tab2: 0, path: '/billreportrealdata' },
  8: { tab: 8, tab2: 17, path: '/billreportindex' },
  9: { tab: 9, tab2: 901, path: '/shopList' },
  10: { tab: 10, tab2: 1001, path: '/warehouseList' },
  11: { tab: 11, tab2: 1101, path: '/finance' },
  13: { tab: 13, tab2: 1301, path: '/realdata' },
  14: { tab: 14, tab2: 1401, path: '/warerealgoods' },
  15: { tab: 15, tab2: 1501, path: '/warehouseindex' },
  16: { tab: 16, tab2: 1601, path: '/warehouseindex' },
  17: { tab: 17, tab2: 1701, path: '/warehouseindex' },
  18: { tab: 18, tab2: 1801, path: '/warehouseindex' },
  55: { tab: 5, path: '/cloudwarehouse/overviewof' }
}

/** The settings tab opens the first of these that the operator may see. */
export const settingsChoice: { role: Right; code: number }[] = [
  { role: '8:0', code: 1 },
  { role: '8:1', code: 23 },
  { role: '8:2', code: 24 },
  { role: '8:3', code: 1204 }
]

/** The page of each navigation code. */
export const pageCodes: Record<number, string> = {
  0: '/index3',
  1: '/setting',
  3: '/billreportindex',
  11: '/realmemberindex',
  12: '/memberindex',
  13: '/memberlevel',
  14: '/balancerecharge',
  15: '/balanceused',
  16: '/consumehistory',
  17: '/oprationRecord',
  18: '/memberImport',
  19: '/goodslist',
  20: '/setting',
  21: '/StockAppropriationindex',
  22: '/goodsImport',
  23: '/masterroleindex',
  24: '/masterindex',
  25: '/jiaobanindex',
  26: '/integral',
  27: '/couponindex',
  28: '/realgoods',
  29: '/memberMsgIndex',
  30: '/pandian',
  31: '/receiptIssusDetails',
  32: '/retail',
  33: '/receiptList',
  34: '/allocation',
  35: '/sharedinvebtory',
  1001: '/warehouseList',
  1002: '/orderControl',
  1003: '/orderSettle',
  1004: '/warehouseModule',
  1101: '/finance',
  1102: '/storeExpenses',
  1103: '/employeeExpensesbb',
  1104: '/procurementExpenses',
  1105: '/billmanagement',
  1106: '/cashbook',
  1107: '/boss',
  1108: '/employeeExpenses',
  1204: '/chain',
  1301: '/realdata',
  1302: '/yybbindex',
  1303: '/yg_cztj',
  1304: '/hy_hybb',
  1305: '/sp_fltj',
  1306: '/fj_fjfltj',
  1307: '/kc_kctj',
  1308: '/yd_ydlytj',
  1401: '/warerealgoods',
  1402: '/waregoodslist',
  1403: '/wareStockAppropriationindex',
  1404: '/warepandian',
  1405: '/warereceiptIssusDetails',
  1406: '/goodsImport'
}

/** The panels of the account page: personal data, messages, handovers, log of operations. */
export type AccountKey = '1' | '3' | '4' | '5'

/** Navigation codes that show a panel of the account page inside the settings tab. */
export const accountCodes: Record<number, AccountKey> = { 1205: '1', 1207: '5', 1208: '3', 1209: '4' }

interface SubEntry {
  label: string
  code: number
  /** Any one of these rights shows the entry. */
  roles?: Right[]
  /** Only a head shop has it. */
  headShop?: boolean
}

/** The sub-bars by top tab. */
export const subBars: Record<number, SubEntry[]> = {
  2: [
    { label: '会员概览', code: 11 },
    { label: '会员管理', code: 12 },
    { label: '会员等级', code: 13 },
    { label: '会员充值记录', code: 14 },
    { label: '余额使用记录', code: 15 },
    { label: '消费记录查询', code: 16 },
    { label: '会员操作记录', code: 17 },
    { label: '会员导入', code: 18 }
  ],
  3: [
    { label: '商品概览', code: 28 },
    { label: '库存管理', code: 19 },
    { label: '出入库明细', code: 31 },
    { label: '盘点管理', code: 30 },
    { label: '调拨管理', code: 34 },
    { label: '商品批量导入', code: 22 }
  ],
  10: [
    { label: '商品管理', code: 1001 },
    { label: '订单管理', code: 1002 },
    { label: '订单结算', code: 1003 },
    { label: '模板设置', code: 1004 }
  ],
  11: [
    { label: '概览', code: 1101 },
    { label: '薪资支出', code: 1103 },
    { label: 'BOSS表', code: 1107 }
  ],
  12: [
    { label: '营业设置', code: 1, roles: ['8:0'] },
    { label: '用户权限', code: 23, roles: ['8:1'] },
    { label: '员工列表', code: 24, roles: ['8:2'] },
    { label: '分店管理', code: 1204, roles: ['8:3'], headShop: true },
    { label: '个人信息', code: 1205, roles: ['0:7:1'] },
    { label: '操作日志', code: 1207, roles: ['0:7:2', '3:7'] },
    { label: '消息中心', code: 1208 },
    { label: '交班记录', code: 1209, roles: ['0:5:1'] }
  ],
  13: [
    { label: '实时数据', code: 1301 },
    { label: '营业报表', code: 1302, roles: ['3:0'] },
    { label: '员工报表', code: 1303, roles: ['3:1'] },
    { label: '会员报表', code: 1304, roles: ['3:2'] },
    { label: '商品报表', code: 1305, roles: ['3:3'] },
    { label: '房间报表', code: 1306, roles: ['3:4'] },
    { label: '库存报表', code: 1307, roles: ['3:5'] }
  ],
  14: [
    { label: '商品概览', code: 1401 },
    { label: '库存管理', code: 1402 },
    { label: '出入库明细', code: 1403 },
    { label: '盘点管理', code: 1404 },
    { label: '调拨管理', code: 1405 },
    { label: '商品批量导入', code: 1406 }
  ]
}

/** The third rows by top tab and sub-bar entry; each button opens the route of its name. */
export const thirdRows: Record<number, Record<number, { label: string; name: string }[]>> = {
  11: {
    1103: [
      { label: '员工薪资', name: 'employeeExpensesbb' },
      { label: '员工考勤', name: 'checkworkattendance' },
      { label: '员工提成', name: 'commission' }
    ]
  },
  13: {
    1302: [
      { label: '营业报表', name: 'yybbindex' },
      { label: '经营明细', name: 'yy_jymx' },
      { label: '结账方式', name: 'yy_jzfs' },
      { label: '退款方式', name: 'yy_tkfs' }
    ],
    1303: [
      { label: '充值统计', name: 'yg_cztj' },
      { label: '开单统计', name: 'yg_kdtj' },
      { label: '结账统计', name: 'yg_jztj' },
      { label: '结账商品统计', name: 'yg_jzsptj' },
      { label: '员工提成统计', name: 'yg_ygtctj' }
    ],
    1304: [
      { label: '会员报表', name: 'hy_hybb' },
      { label: '消费统计', name: 'hy_xftj' },
      { label: '充值统计', name: 'hy_cztj' },
      { label: '充值方式统计', name: 'hy_czfstj' }
    ],
    1305: [
      { label: '分类统计', name: 'sp_fltj' },
      { label: '单品统计', name: 'sp_dptj' },
      { label: '分类退货统计', name: 'sp_flthtj' },
      { label: '单品退货统计', name: 'sp_dpthtj' }
    ],
    1306: [
      { label: '房间分类统计', name: 'fj_fjfltj' },
      { label: '房间统计', name: 'fj_fjtj' }
    ],
    1307: [
      { label: '库存统计', name: 'kc_kctj' },
      { label: '入库统计', name: 'kc_rktj' },
      { label: '出库统计', name: 'kc_cktj' }
    ],
    1308: [
      { label: '预订来源统计', name: 'yd_ydlytj' },
      { label: '员工预订统计', name: 'yd_ygydtj' }
    ]
  }
}
