/*
 * Builds the table of addresses for the router, together with the lookup of page files that the
 * table draws on. The page files are collected as functions that fetch them on demand, `heard`
 * wraps each of these, and `row` puts the wrapped function of a named file into a route record.
 * This happens once, while the module loads, so `pages` and `first` have to stand before `routes`.
 * Some redirects are functions instead, and ask what the operator may see only when somebody goes
 * there. `fetchFirst` calls the same wrapped functions ahead of need.
 */
import type { Component } from 'vue'
import type { RouteMeta, RouteRecordRaw } from 'vue-router'
import { mayOpen } from './core/mayOpen'

/** Without a network neither a frame nor its page comes, and the router hears only of the first. */
const heard = (fetchPage: () => Promise<Component>) => () => {
  // The fetch starts here, when the router or `fetchFirst` calls the function, and not when the
  // table is built. The promise is kept in a variable because it is used twice: once to attach a
  // handler, and once as the answer to the caller.
  const page = fetchPage()
  // Marks a failure as handled, so that the browser doesn't report an unhandled rejection when
  // nobody waits for this page. `catch` makes a new promise, and that one is dropped. The caller
  // gets the first promise, which still rejects, so whoever does wait hears of the failure.
  // Returning the result of `catch` instead would turn a failed fetch into a page that is
  // `undefined`.
  page.catch(() => {})
  return page
}

/**
 * Vite replaces this call when it builds, so the patterns have to be written out as plain strings.
 * Without `eager` each entry is a function that imports its file when called, and `import:
 * 'default'` makes it resolve to the component itself, not to the module around it. A page has to
 * lie in a folder below this one, at any depth, and its name has to end in `Page.vue`:
 * `./core/EmptyPage.vue` is found, a file right beside this one is not. Everything under `shared`
 * stays out.
 */
const files = import.meta.glob<Component>(['./*/**/*Page.vue', '!./shared/**'], { import: 'default' })
/**
 * Keeps the keys as the glob gives them, such as `./desk/DeskPage.vue`; `row` and `fetchFirst` put
 * together the same form from `desk/DeskPage`. Each file gets exactly one wrapped function, made
 * here and shared by all addresses that it draws, as with `core/EmptyPage`. The test of the routes
 * relies on that: it compares these functions by identity to find page files without an address.
 * Wrapping anew for each row would break the comparison.
 */
export const pages = Object.fromEntries(Object.entries(files).map(([file, fetchPage]) => [file, heard(fetchPage)]))

/** Fetches the pages that a login opens, one by one: whoever types meanwhile is not held up. */
export async function fetchFirst() {
  // The frame comes first, since the desk is drawn inside it: `/index` has the frame as its
  // component and redirects to its child `/index3`, the desk. The names have to match files that
  // the glob finds, without the leading `./` and the ending. They are looked up apart from the
  // table, so when one of these files moves, its name has to change here as well as in its row.
  for (const file of ['frame/FramePage', 'desk/DeskPage']) {
    // Waits until the browser has nothing more urgent to do, and does so anew before each file, so
    // the second fetch doesn't follow straight on the first. No time limit is given, so a busy
    // page can put this off for as long as it stays busy. Nothing may therefore count on these
    // pages being there already; the router fetches them itself if it needs them earlier.
    await new Promise(resolve => requestIdleCallback(resolve))
    // Waiting for the fetch is what makes the files come one by one. The component is not kept:
    // the point is that the module has been loaded, so that a later import of the same file is
    // answered from what is there. A failed fetch still rejects here, in spite of the handler in
    // `heard`; the loop then ends, the next file is not fetched ahead, and the caller of
    // `fetchFirst` gets the rejection.
    await pages[`./${file}.vue`]!()
  }
}

/** An address, its name, the file that draws it, and what else holds for it. Paths of children are absolute. */
function row(
  path: string,
  name: string,
  file: string,
  { redirect, ...meta }: RouteMeta & { redirect?: string | (() => string) } = {},
  children: RouteRecordRaw[] = []
): RouteRecordRaw {
  // `redirect` is a field of the record, while everything else in the options becomes `meta`: `{
  // role: '寄存', redirect: first.deposits }` leaves `{ role: '寄存' }` there. The router merges
  // `meta` from the frame down to the page, so a child without a `role`, such as `/deposit3`,
  // carries that of its frame, and `refused` has to name `role` as `undefined` to be rid of it. A
  // file that the glob didn't find gives `undefined` as component; the `!` only quiets the
  // compiler, and the test of the routes reports such rows.
  return { path, name, redirect, meta, children, component: pages[`./${file}.vue`]! }
}

/** What is shown in place of a page; the right that the frame around it asks for is not asked here. */
const refused = (name: string) => row(`/${name}`, name, 'core/NoPermissionPage', { role: undefined })

/** Leads to the first of these pages that the operator may see. */
const firstOf = (paths: string) => () => {
  // Runs at each redirect, not when the table is built, so the answer follows the rights that hold
  // at that moment. The paths come as one string with a single space between them. Where a list is
  // written in two pieces, as for `marketing`, the first piece has to end in a space; otherwise
  // `/couponDel` and `/rechargeActivity` would melt into one path that doesn't exist. The test of
  // the routes doesn't call these functions, so an address that is renamed in the table has to be
  // renamed in these lists by hand.
  const all = paths.split(' ')
  // The order of the list decides: if `mayOpen` refuses `/deposit1` but allows `/deposit3`, the
  // area opens at `/deposit3`. If it allows none of them, the first path is taken all the same, so
  // a redirect always has somewhere to go, and what is shown there is not decided here. `split`
  // gives at least one entry for any string, which is why `all[0]` can be used without a check. A
  // page that is added to an area becomes a possible start only once it is in this list.
  return all.find(path => mayOpen(path)) ?? all[0]!
}

/** What the address of a whole area leads to: the pages of its menu, in their order. */
const first = {
  deposits: firstOf('/deposit1 /deposit3'),
  bills: firstOf('/billreportrealdata /billreportphasebill /goodsbill /checkoutbill /gdreport /writeoff /backbill'),
  marketing: firstOf(
    '/integral /integral2 /msgComp /msgHistory /couponList /couponListmx /couponDel ' +
      '/rechargeActivity /regActivity /discountActivity /consumptionActivity'
  ),
  services: firstOf('/microservices /warrantyservice /cloudwarehouse/overviewof /mstore/Storesetup')
}

/** Every address of the page. */
export const routes: RouteRecordRaw[] = [
  row('/login', 'login', 'login/LoginPage'),
  row('/index', 'index', 'frame/FramePage', { redirect: '/index3' }, [
    row('/index3', 'index3', 'desk/DeskPage', { role: '营业' }),
    row('/wareStockAppropriationindex', 'wareStockAppropriationindex', 'supplier/statistics/StatisticsPage'),
    row('/waregoodslist', 'waregoodslist', 'supplier/goods/GoodsPage'),
    row('/warerealgoods', 'warerealgoods', 'supplier/overview/OverviewPage'),
    row('/warepandian', 'warepandian', 'supplier/counting/CountingPage'),
    row('/warereceiptIssusDetails', 'warereceiptIssusDetails', 'supplier/movements/MovementsPage'),
    row('/retail', 'retail', 'counter/basket/BasketPage'),
    row('/accountdetail', 'accountdetail', 'account/AccountPage'),
    row('/receiptList', 'receiptList', 'counter/orders/OrdersPage'),
    row('/retailCheckout', 'retailCheckout', 'counter/checkout/SavedOrderPage'),
    row('/retailCheckout2', 'retailCheckout2', 'counter/checkout/BasketCheckoutPage'),
    row('/deposit', 'deposit', 'deposits/DepositsPage', { role: '寄存', redirect: first.deposits }, [
      row('/deposit1', 'deposit1', 'deposits/overview/OverviewPage', { role: '查看寄存商品' }),
      row('/deposit2', 'deposit2', 'deposits/detail/DetailPage', { role: '查看寄存商品' }),
      row('/deposit3', 'deposit3', 'deposits/people/PeoplePage'),
      row('/deposit4', 'deposit4', 'deposits/records/RecordsPage'),
      row('/deposit5', 'deposit5', 'deposits/pickups/PickupsPage')
    ]),
    row('/operationlog', 'operationlog', 'account/operations/OperationsPage', { role: '查看操作日志' }),
    row('/ordermanage', 'ordermanage', 'desk/orders/OrdersPage'),
    refused('nofind'),
    row('/realdata', 'realdata', 'reports/live/LivePage'),
    row('/yybbindex', 'yybbindex', 'reports/business/summary/SummaryPage', { role: '查看营业报表' }),
    row('/yy_jymx', 'yy_jymx', 'reports/business/transactions/TransactionsPage', { role: '查看经营明细' }),
    row('/yy_jzfs', 'yy_jzfs', 'reports/business/payments/TakingsPage', { role: '查看结账方式' }),
    row('/yy_tkfs', 'yy_tkfs', 'reports/business/payments/RefundsPage', { role: '查看退款方式' }),
    row('/yg_ddtj', 'yg_ddtj', 'reports/staff/goods/OrderedPage', { role: '查看点单统计' }),
    row('/yg_cztj', 'yg_cztj', 'reports/staff/recharges/RechargesPage', { role: '员工报表/查看充值统计' }),
    row('/yg_kdtj', 'yg_kdtj', 'reports/staff/bills/OpenedPage', { role: '查看开单统计' }),
    row('/yg_jztj', 'yg_jztj', 'reports/staff/bills/CheckoutsPage', { role: '查看结账统计' }),
    row('/yg_kdsptj', 'yg_kdsptj', 'reports/staff/goods/OpenedGoodsPage', { role: '查看开单商品统计' }),
    row('/yg_jzsptj', 'yg_jzsptj', 'reports/staff/goods/CheckoutGoodsPage', { role: '查看结账商品统计' }),
    row('/yg_sptctj', 'yg_sptctj', 'core/EmptyPage', {
      role: '查看商品提成统计',
      instead: { label: '员工提成统计', path: '/yg_ygtctj' }
    }),
    row('/yg_ygtctj', 'yg_ygtctj', 'reports/staff/commissions/CommissionsPage', { role: '查看员工提成统计' }),
    row('/hy_hybb', 'hy_hybb', 'reports/members/SummaryPage', { role: '查看会员报表' }),
    row('/hy_xftj', 'hy_xftj', 'reports/members/ConsumptionPage', { role: '查看消费统计' }),
    row('/hy_cztj', 'hy_cztj', 'reports/members/RechargesPage', { role: '会员报表/查看充值统计' }),
    row('/hy_czfstj', 'hy_czfstj', 'reports/members/RechargeMethodsPage', { role: '查看充值方式统计' }),
    row('/hy_ckczfs', 'hy_ckczfs', 'core/EmptyPage', { instead: { label: '充值方式统计', path: '/hy_czfstj' } }),
    row('/hy_ckxftj', 'hy_ckxftj', 'core/EmptyPage', { instead: { label: '消费统计', path: '/hy_xftj' } }),
    row('/hy_ckcztj', 'hy_ckcztj', 'core/EmptyPage', { instead: { label: '充值统计', path: '/hy_cztj' } }),
    row('/sp_fltj', 'sp_fltj', 'reports/goods/ClassSalesPage', { role: '查看分类统计' }),
    row('/sp_dptj', 'sp_dptj', 'reports/goods/ItemSalesPage', { role: '查看单品统计' }),
    row('/sp_flthtj', 'sp_flthtj', 'reports/goods/ClassReturnsPage', { role: '查看分类退货统计' }),
    row('/sp_dpthtj', 'sp_dpthtj', 'reports/goods/ItemReturnsPage', { role: '查看单品退货统计' }),
    row('/sp_fctj', 'sp_fctj', 'reports/goods/PaybackPage', { role: '查看单品退货统计' }),
    row('/fj_fjfltj', 'fj_fjfltj', 'reports/rooms/CategoriesPage', { role: '查看房间分类统计' }),
    row('/fj_fjtj', 'fj_fjtj', 'reports/rooms/RoomsPage', { role: '查看房间统计' }),
    row('/fj_sblb', 'fj_sblb', 'reports/rooms/DevicesPage', { role: '查看房间统计' }),
    row('/kc_kctj', 'kc_kctj', 'reports/stock/StockPage', { role: '查看库存统计' }),
    row('/kc_rktj', 'kc_rktj', 'reports/stock/InPage', { role: '查看入库统计' }),
    row('/kc_cktj', 'kc_cktj', 'reports/stock/OutPage', { role: '查看出库统计' }),
    row('/yd_ydlytj', 'yd_ydlytj', 'reports/bookings/RoomsPage', { role: '查看预订来源统计' }),
    row('/yd_ygydtj', 'yd_ygydtj', 'reports/bookings/StaffPage', { role: '查看员工预订统计' }),
    row('/setting', 'setting', 'settings/SettingsPage', { role: '营业设置' }),
    row('/chain', 'chain', 'account/shops/ShopsPage', { role: '连锁分店管理' }),
    row('/setupindex', 'setupindex', 'settings/system/SystemPage', { role: '营业设置' }),
    row('/activity', 'activity', 'stock/plain/PlainListPage'),
    row('/couponindex', 'couponindex', 'marketing/coupons/ShopCouponsPage', { role: '查看优惠券列表' }),
    row('/billreportindex', 'billreportindex', 'bills/BillsPage', { role: '账单', redirect: first.bills }, [
      refused('nofind2'),
      row('/billreportrealdata', 'billreportrealdata', 'bills/today/TodayPage', { role: '账单概览' }),
      row('/billreportphasebill', 'billreportphasebill', 'bills/consumption/ConsumptionPage', { role: '消费单明细' }),
      row('/goodsbill', 'goodsbill', 'bills/lines/LinesPage', { role: '商品点单明细' }),
      row('/checkoutbill', 'checkoutbill', 'bills/checkouts/CheckoutsPage', { role: '结账单明细' }),
      row('/gdreport', 'gdreport', 'bills/credit/CreditPage', { role: '挂账单明细' }),
      row('/writeoff', 'writeoff', 'bills/writeoffs/WriteoffsPage', { role: '销账单明细' }),
      row('/backbill', 'backbill', 'bills/returns/ReturnsPage'),
      row('/backbilldetail', 'backbilldetail', 'bills/returns/ReturnedLinesPage')
    ]),
    row('/QuickConsumeindex', 'QuickConsumeindex', 'counter/quick/QuickPage'),
    row('/realgoods', '/realgoods', 'stock/overview/OverviewPage', { role: '商品概览' }),
    row('/goodslist', 'goodslist', 'stock/goods/GoodsPage', { role: '查看商品列表' }),
    row('/receiptIssusDetails', 'receiptIssusDetails', 'stock/movements/MovementsPage', { role: '出入库明细' }),
    row('/StockAppropriationindex', 'StockAppropriationindex', 'stock/statistics/StatisticsPage'),
    row('/pandian', 'pandian', 'stock/counting/CountingPage', { role: '盘点管理' }),
    row('/allocation', 'allocation', 'stock/transfers/TransfersPage', { role: '调拨管理' }),
    row('/goodsImport', 'goodsImport', 'stock/import/ImportPage', { role: ['商品批量导入', '云仓库存'] }),
    row('/sharedinvebtory', 'sharedinvebtory', 'cloud/consigned/ConsignedPage', { role: '云仓库存' }),
    row('/memberindex', 'memberindex', 'members/list/ListPage', { role: '会员管理' }),
    row('/memberlevel', 'memberlevel', 'members/levels/LevelsPage', { role: '会员级别' }),
    row('/realmemberindex', 'realmemberindex', 'members/overview/OverviewPage', { role: '概览查看' }),
    row('/balancerecharge', 'balancerecharge', 'members/recharges/RechargesPage', { role: '会员充值记录' }),
    row('/balanceused', 'balanceused', 'members/balance/BalancePage', { role: '余额使用记录' }),
    row('/consumehistory', 'consumehistory', 'members/consumption/ConsumptionPage', { role: '消费记录查询' }),
    row('/oprationRecord', 'oprationRecord', 'members/operations/OperationsPage', { role: '会员操作记录' }),
    row('/memberImport', 'memberImport', 'members/import/ImportPage', { role: '会员导入' }),
    row('/masterroleindex', 'masterroleindex', 'staff/roles/RolesPage', { role: '用户权限' }),
    row('/masterindex', 'masterindex', 'staff/list/ListPage', { role: '员工列表' }),
    row('/jiaobanindex', 'jiaobanindex', 'staff/handovers/HandoversPage', { role: '查看交班记录' }),
    row('/memberMsgIndex', 'MemberMsgIndex', 'marketing/MarketingPage', { role: '营销', redirect: first.marketing }, [
      refused('nofind3'),
      row('/rechargeActivity', 'rechargeActivity', 'marketing/activities/RechargePage', { role: '会员充值活动' }),
      row('/discountActivity', 'discountActivity', 'marketing/activities/DiscountPage', { role: '商品优惠活动' }),
      row('/mallActivity', 'mallActivity', 'marketing/activities/MallPage', { role: '商品优惠活动' }),
      row('/regActivity', 'regActivity', 'marketing/activities/RegistrationPage', { role: '会员注册活动' }),
      row('/consumptionActivity', 'consumptionActivity', 'marketing/activities/ConsumptionPage', {
        role: '顾客消费活动'
      }),
      row('/msgHistory', 'msgHistory', 'marketing/messages/HistoryPage', { role: '短信发送记录' }),
      row('/msgComp', 'msgComp', 'marketing/messages/TemplatesPage', { role: '查看短信模板' }),
      row('/memberMsg', 'memberMsg', 'marketing/messages/ComposePage', { role: '批量发送' }),
      row('/integral', 'integral', 'marketing/points/EarnedPage', { role: '查看积分获得记录' }),
      row('/integral2', 'integral2', 'marketing/points/UsedPage', { role: '查看积分使用记录' }),
      row('/couponDesk', 'couponDesk', 'marketing/cards/TablePage'),
      row('/couponGoods', 'couponGoods', 'marketing/cards/GoodsPage'),
      row('/couponList', 'couponList', 'marketing/coupons/CouponsPage', { role: '查看优惠券列表' }),
      row('/couponListmx', 'couponListmx', 'marketing/coupons/ReceivedPage', { role: '优惠券使用/获得明细' }),
      row('/couponUsemx', 'couponUsemx', 'marketing/coupons/UsedPage', { role: '优惠券使用/获得明细' }),
      row('/couponDel', 'couponDel', 'marketing/coupons/RevokedPage', { role: '撤销记录' })
    ]),
    row('/microIndex', 'microIndex', 'cloud/MicroPage', { role: '服务', redirect: first.services }, [
      refused('nofind4'),
      row('/microservices', 'microservices', 'cloud/services/ServicesPage', { role: '查看概览/查看概览' }),
      row('/onlineService', 'onlineService', 'cloud/services/OnlinePage', { role: '微点单/微点单' }),
      row('/warrantyservice', 'warrantyservice', 'cloud/repairs/RepairsPage', { role: '报修服务/报修服务' }),
      row('/cloudwarehouse', 'cloudwarehouse', 'cloud/warehouse/WarehousePage', { role: '云仓服务/云仓服务' }, [
        row('/cloudwarehouse/cloudwarehouseinventory', 'cloudwarehouseinventory', 'cloud/warehouse/StockPage'),
        row('/cloudwarehouse/cloudwarehousestatistics', 'cloudwarehousestatistics', 'cloud/warehouse/PaybackPage'),
        row('/cloudwarehouse/Recordconsumption', 'Recordconsumption', 'cloud/warehouse/UsagePage'),
        row('/cloudwarehouse/overviewof', 'overviewof', 'cloud/warehouse/OverviewPage'),
        row('/cloudwarehouse/collection', 'collection', 'cloud/warehouse/IncomePage')
      ]),
      row('/mstore', 'mstore', 'cloud/store/StorePage', {}, [
        row('/mstore/Storesetup', 'Storesetup', 'cloud/store/ProfilePage'),
        row('/mstore/joboff', 'joboff', 'cloud/store/JobsPage'),
        row('/mstore/Storetransfer', 'Storetransfer', 'cloud/store/TransfersPage')
      ]),
      row(
        '/Intelligentequipment',
        'Intelligentequipment',
        'cloud/devices/DevicesPage',
        { redirect: '/Intelligentequipment/Intelligentequipmentoverview' },
        [
          row(
            '/Intelligentequipment/Intelligentequipmentoverview',
            'Intelligentequipmentoverview',
            'cloud/devices/OverviewPage'
          ),
          row('/Intelligentequipment/Flowingwater', 'Flowingwater', 'cloud/devices/IncomePage'),
          row('/Intelligentequipment/Operationalstatistics', 'Operationalstatistics', 'cloud/devices/StatisticsPage')
        ]
      ),
      row('/ChatGPT', 'ChatGPT', 'core/EmptyPage'),
      row('/training', 'training', 'cloud/training/TrainingPage', { redirect: '/video' }, [
        row('/video', 'video', 'cloud/training/VideosPage'),
        row('/document', 'document', 'cloud/training/DocumentsPage')
      ])
    ]),
    row('/finance', 'finance', 'finance/overview/OverviewPage', { role: '概览' }),
    row('/storeExpenses', 'storeExpenses', 'finance/samples/StorePage'),
    row('/employeeExpensesbb', 'employeeExpensesbb', 'finance/payroll/PayrollPage', { role: '员工薪资' }),
    row('/employeeExpenses', 'employeeExpenses', 'finance/payroll/SalariesPage', { role: '薪资考勤设置' }),
    row('/checkworkattendance', 'checkworkattendance', 'finance/attendance/AttendancePage', { role: '员工考勤' }),
    row('/commission', 'commission', 'finance/commission/CommissionPage', { role: '员工提成' }),
    row('/procurementExpenses', 'procurementExpenses', 'finance/samples/ProcurementPage', { role: 'BOSS表' }),
    row('/cashbook', 'cashbook', 'finance/cashbook/CashbookPage', {
      role: ['查看门店支出', '查看门店收入', '新增支出', '新增收入']
    }),
    row('/billmanagement', 'billmanagement', 'finance/samples/DocumentsPage', { role: 'BOSS表' }),
    row('/boss', 'boss', 'finance/owner/MonthPage', { role: 'BOSS表' }),
    row('/boss2', 'boss2', 'finance/samples/OwnerPage', { role: 'BOSS表' }),
    row('/boss3', 'boss3', 'core/EmptyPage', { role: 'BOSS表', instead: { label: 'BOSS表', path: '/boss' } }),
    row('/boss4', 'boss4', 'core/EmptyPage', { role: 'BOSS表', instead: { label: 'BOSS表', path: '/boss' } }),
    row('/shopindex', 'shopindex', 'mall/MallPage', { redirect: '/shopList' }, [
      row('/shopList', 'shopList', 'mall/goods/GoodsPage', { keepAlive: true, isBack: true }),
      row('/shopListStore', 'shopListStore', 'mall/store/StorePage', { keepAlive: true, isBack: true }),
      row('/goodsDetail', 'goodsDetail', 'mall/goods/DetailPage', { keepAlive: true, isBack: true }),
      row('/myaddress', 'myaddress', 'mall/addresses/AddressesPage'),
      row('/shoppingcart', 'shoppingcart', 'mall/cart/CartPage'),
      row('/scOrder', 'scOrder', 'mall/orders/OrdersPage')
    ]),
    row('/warehousemenu', 'warehousemenu', 'supplier/listings/ListingsFramePage', {}, [
      row('/warehouseList', 'warehouseList', 'supplier/listings/ListingsPage'),
      row('/reviewed', 'reviewed', 'supplier/listings/ReviewPage'),
      row('/WareBusiaddress', 'WareBusiaddress', 'supplier/addresses/AddressesPage')
    ]),
    row('/orderControl', 'orderControl', 'supplier/orders/OrdersPage'),
    row('/orderSettle', 'orderSettle', 'supplier/settlements/SettlementsPage'),
    row('/warehouseModule', 'warehouseModule', 'supplier/profile/ProfilePage'),
    row('/warehouseindex', 'warehouseindex', 'supplier/home/HomePage')
  ])
]
