import type { Right } from '../../contract'
import type { Needed } from '../core/permission'
import type { IconName } from '../shared/kit/icons'

// The menus, row by row. What their codes open and mark follows from these rows: see `codes.ts`.

/** What an area without a sub-bar opens. One with a bar opens the bar's first entry that the operator may see. */
export interface Opens {
  path?: string
  /** The entry that counts as marked meanwhile. */
  tab2?: number
}

interface TopTab extends Opens {
  label: string
  icon: IconName
  code: number
  role: Right
}

/** The side column, in its order. Accounts of the warehouse kind have no front desk. */
export const topTabs: TopTab[] = [
  { label: '营业', icon: 'desk', code: 0, role: '营业', path: '/index3', tab2: 0 },
  { label: '账单', icon: 'bills', code: 6, role: '账单', path: '/billreportindex', tab2: 0 },
  { label: '报表', icon: 'reports', code: 13, role: '报表' },
  { label: '会员', icon: 'members', code: 2, role: '会员' },
  { label: '库存', icon: 'stock', code: 3, role: '库存' },
  { label: '营销', icon: 'marketing', code: 4, role: '营销', path: '/memberMsgIndex', tab2: 26 },
  { label: '财务', icon: 'finance', code: 11, role: '财务' },
  { label: '设置', icon: 'settings', code: 12, role: '设置' }
]

/** A page in a menu. Its row moves from "更多" to a sub-bar, where it needs a code, or back. */
interface Entry {
  label: string
  /** Its navigation code: no other entry has it. Older ones have taken 1206, 1309 and those in `pageCodes`. */
  code: number
  path?: string
  role?: Needed
  /** The third row: each button opens the route of its name. */
  buttons?: { label: string; name: string }[]
}

interface UnderMore {
  label: string
  role: Right
  /** Only accounts of this kind have it. */
  account?: 'shop' | 'warehouse'
}
/** An area, which opens with its bar. */
interface MoreArea extends UnderMore, Opens {
  /** Its top-tab code. */
  area: number
}
/** A single page. Here it can do without a code. */
interface MorePage extends UnderMore, Pick<Entry, 'buttons'> {
  code?: number
  path: string
  /** The top tab that is marked with its third row. */
  tab?: number
}
export type MoreLine = MoreArea | MorePage

/** What no tab and no other click leads to, in groups. */
export const more: { title: string; lines: MoreLine[] }[] = [
  {
    title: '商城',
    lines: [
      { label: '卖家中心', role: '库存', account: 'warehouse', area: 10 },
      { label: '卖家商品', role: '库存', account: 'warehouse', area: 15, path: '/warehouseindex', tab2: 1501 },
      { label: '仓库库存', role: '库存', account: 'warehouse', area: 14 }
    ]
  },
  {
    title: '营业',
    lines: [
      { label: '零售柜台', role: '营业', account: 'shop', area: 1, path: '/retail', tab2: 32 },
      { label: '交班管理', code: 25, path: '/jiaobanindex', role: '查看交班记录' }
    ]
  },
  {
    title: '库存',
    lines: [
      { label: '库存统计', code: 21, path: '/StockAppropriationindex', role: '库存' },
      { label: '商品列表', path: '/activity', role: '库存' },
      { label: '云仓库存', code: 35, path: '/sharedinvebtory', role: '云仓库存', account: 'shop' }
    ]
  },
  {
    title: '报表',
    lines: [
      { label: '点单统计', path: '/yg_ddtj', role: '查看点单统计' },
      {
        label: '预订来源统计',
        code: 1308,
        path: '/yd_ydlytj',
        role: '查看预订来源统计',
        tab: 13,
        buttons: [
          { label: '预订来源统计', name: 'yd_ydlytj' },
          { label: '员工预订统计', name: 'yd_ygydtj' }
        ]
      },
      { label: '员工预订统计', path: '/yd_ygydtj', role: '查看员工预订统计' },
      { label: '云仓统计', path: '/sp_fctj', role: '查看单品退货统计' }
    ]
  },
  {
    title: '财务',
    lines: [{ label: '薪资考勤设置', code: 1108, path: '/employeeExpenses', role: '薪资考勤设置' }]
  },
  {
    title: '商城',
    lines: [{ label: '供应商商城', role: '库存', account: 'shop', area: 9, path: '/shopList', tab2: 901 }]
  },
  {
    title: '管理',
    lines: [
      { label: '优惠券概览', code: 27, path: '/couponindex', role: '查看优惠券列表' },
      { label: '微服务', role: '服务', area: 5, path: '/microIndex' },
      { label: '系统参数', path: '/setupindex', role: '营业设置' }
    ]
  }
]

/** The panels of the account page: personal data, messages, handovers, log of operations. */
export type AccountKey = '1' | '3' | '4' | '5'

export interface SubEntry extends Entry {
  /** In place of a page: the panel of the account page that it shows inside the settings. */
  panel?: AccountKey
  /** Only a head shop has it. */
  headShop?: boolean
}

/** The sub-bars by top-tab code. */
export const subBars: Record<number, SubEntry[]> = {
  2: [
    { label: '会员概览', code: 11, path: '/realmemberindex' },
    { label: '会员管理', code: 12, path: '/memberindex' },
    { label: '会员等级', code: 13, path: '/memberlevel' },
    { label: '会员充值记录', code: 14, path: '/balancerecharge' },
    { label: '余额使用记录', code: 15, path: '/balanceused' },
    { label: '消费记录查询', code: 16, path: '/consumehistory' },
    { label: '会员操作记录', code: 17, path: '/oprationRecord' },
    { label: '会员导入', code: 18, path: '/memberImport' }
  ],
  3: [
    { label: '商品概览', code: 28, path: '/realgoods' },
    { label: '库存管理', code: 19, path: '/goodslist' },
    { label: '出入库明细', code: 31, path: '/receiptIssusDetails' },
    { label: '盘点管理', code: 30, path: '/pandian' },
    { label: '调拨管理', code: 34, path: '/allocation' },
    { label: '商品批量导入', code: 22, path: '/goodsImport' }
  ],
  10: [
    { label: '商品管理', code: 1001, path: '/warehouseList' },
    { label: '订单管理', code: 1002, path: '/orderControl' },
    { label: '订单结算', code: 1003, path: '/orderSettle' },
    { label: '模板设置', code: 1004, path: '/warehouseModule' }
  ],
  11: [
    { label: '概览', code: 1101, path: '/finance' },
    {
      label: '薪资支出',
      code: 1103,
      path: '/employeeExpensesbb',
      buttons: [
        { label: '员工薪资', name: 'employeeExpensesbb' },
        { label: '员工考勤', name: 'checkworkattendance' },
        { label: '员工提成', name: 'commission' }
      ]
    },
    { label: 'BOSS表', code: 1107, path: '/boss' }
  ],
  12: [
    { label: '营业设置', code: 1, path: '/setting', role: '营业设置' },
    { label: '用户权限', code: 23, path: '/masterroleindex', role: '用户权限' },
    { label: '员工列表', code: 24, path: '/masterindex', role: '员工列表' },
    { label: '分店管理', code: 1204, path: '/chain', role: '连锁分店管理', headShop: true },
    { label: '个人信息', code: 1205, panel: '1', role: '账号信息' },
    { label: '操作日志', code: 1207, panel: '5', role: ['登录日志', '操作日志'] },
    { label: '消息中心', code: 1208, panel: '3' },
    { label: '交班记录', code: 1209, panel: '4', role: '查看交班对账单' }
  ],
  13: [
    { label: '实时数据', code: 1301, path: '/realdata' },
    {
      label: '营业报表',
      code: 1302,
      path: '/yybbindex',
      role: '营业报表',
      buttons: [
        { label: '营业报表', name: 'yybbindex' },
        { label: '经营明细', name: 'yy_jymx' },
        { label: '结账方式', name: 'yy_jzfs' },
        { label: '退款方式', name: 'yy_tkfs' }
      ]
    },
    {
      label: '员工报表',
      code: 1303,
      path: '/yg_cztj',
      role: '员工报表',
      buttons: [
        { label: '充值统计', name: 'yg_cztj' },
        { label: '开单统计', name: 'yg_kdtj' },
        { label: '结账统计', name: 'yg_jztj' },
        { label: '结账商品统计', name: 'yg_jzsptj' },
        { label: '员工提成统计', name: 'yg_ygtctj' }
      ]
    },
    {
      label: '会员报表',
      code: 1304,
      path: '/hy_hybb',
      role: '会员报表',
      buttons: [
        { label: '会员报表', name: 'hy_hybb' },
        { label: '消费统计', name: 'hy_xftj' },
        { label: '充值统计', name: 'hy_cztj' },
        { label: '充值方式统计', name: 'hy_czfstj' }
      ]
    },
    {
      label: '商品报表',
      code: 1305,
      path: '/sp_fltj',
      role: '商品报表',
      buttons: [
        { label: '分类统计', name: 'sp_fltj' },
        { label: '单品统计', name: 'sp_dptj' },
        { label: '分类退货统计', name: 'sp_flthtj' },
        { label: '单品退货统计', name: 'sp_dpthtj' }
      ]
    },
    {
      label: '房间报表',
      code: 1306,
      path: '/fj_fjfltj',
      role: '房间报表',
      buttons: [
        { label: '房间分类统计', name: 'fj_fjfltj' },
        { label: '房间统计', name: 'fj_fjtj' }
      ]
    },
    {
      label: '库存报表',
      code: 1307,
      path: '/kc_kctj',
      role: '库存报表',
      buttons: [
        { label: '库存统计', name: 'kc_kctj' },
        { label: '入库统计', name: 'kc_rktj' },
        { label: '出库统计', name: 'kc_cktj' }
      ]
    }
  ],
  14: [
    { label: '商品概览', code: 1401, path: '/warerealgoods' },
    { label: '库存管理', code: 1402, path: '/waregoodslist' },
    { label: '出入库明细', code: 1403, path: '/wareStockAppropriationindex' },
    { label: '盘点管理', code: 1404, path: '/warepandian' },
    { label: '调拨管理', code: 1405, path: '/warereceiptIssusDetails' },
    { label: '商品批量导入', code: 1406, path: '/goodsImport' }
  ]
}
