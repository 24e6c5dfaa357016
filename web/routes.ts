import type { Component } from 'vue'
import type { RouteMeta, RouteRecordRaw } from 'vue-router'

export const pages = import.meta.glob<Component>(['./*/**/*Page.vue', '!./shared/**'], { import: 'default' })

/** An address, its name, the file that draws it, and what else holds for it. Paths of children are absolute. */
function row(
  path: string,
  name: string,
  file: string,
  { redirect, ...meta }: RouteMeta & { redirect?: string } = {},
  children: RouteRecordRaw[] = []
): RouteRecordRaw {
  return { path, name, redirect, meta, children, component: pages[`./${file}.vue`]! }
}

/** Every address of the page. */
export const routes: RouteRecordRaw[] = [
  row('/login', 'login', 'login/LoginPage'),
  row('/index', 'index', 'frame/FramePage', { redirect: '/index3' }, [
    row('/index3', 'index3', 'desk/DeskPage', { role: '0' }),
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
    row('/deposit', 'deposit', 'deposits/DepositsPage', { redirect: '/deposit1' }, [
      row('/deposit1', 'deposit1', 'deposits/overview/OverviewPage'),
      row('/deposit2', 'deposit2', 'deposits/detail/DetailPage'),
      row('/deposit3', 'deposit3', 'deposits/people/PeoplePage'),
      row('/deposit4', 'deposit4', 'deposits/records/RecordsPage'),
      row('/deposit5', 'deposit5', 'deposits/pickups/PickupsPage')
    ]),
    row('/operationlog', 'operationlog', 'account/operations/OperationsPage', { role: '3:7:0' }),
    row('/ordermanage', 'ordermanage', 'desk/orders/OrdersPage'),
    row('/nofind', 'nofind', 'core/NoPermissionPage'),
    row('/realdata', 'realdata', 'reports/live/LivePage'),
    row('/yybbindex', 'yybbindex', 'reports/business/summary/SummaryPage', { role: '3:0:0' }),
    row('/yy_jymx', 'yy_jymx', 'reports/business/transactions/TransactionsPage', { role: '3:0:1' }),
    row('/yy_jzfs', 'yy_jzfs', 'reports/business/payments/TakingsPage', { role: '3:0:2' }),
    row('/yy_tkfs', 'yy_tkfs', 'reports/business/payments/RefundsPage', { role: '3:0:3' }),
    row('/yg_ddtj', 'yg_ddtj', 'reports/staff/goods/OrderedPage', { role: '3:1:0' }),
    row('/yg_cztj', 'yg_cztj', 'reports/staff/recharges/RechargesPage', { role: '3:1:1' }),
    row('/yg_kdtj', 'yg_kdtj', 'reports/staff/bills/OpenedPage', { role: '3:1:2' }),
    row('/yg_jztj', 'yg_jztj', 'reports/staff/bills/CheckoutsPage', { role: '3:1:3' }),
    row('/yg_kdsptj', 'yg_kdsptj', 'reports/staff/goods/OpenedGoodsPage', { role: '3:1:4' }),
    row('/yg_jzsptj', 'yg_jzsptj', 'reports/staff/goods/CheckoutGoodsPage', { role: '3:1:5' }),
    row('/yg_sptctj', 'yg_sptctj', 'core/EmptyPage', {
      role: '3:1:6',
      instead: { label: '员工提成统计', path: '/yg_ygtctj' }
    }),
    row('/yg_ygtctj', 'yg_ygtctj', 'reports/staff/commissions/CommissionsPage', { role: '3:1:7' }),
    row('/hy_hybb', 'hy_hybb', 'reports/members/SummaryPage', { role: '3:2:0' }),
    row('/hy_xftj', 'hy_xftj', 'reports/members/ConsumptionPage', { role: '3:2:1' }),
    row('/hy_cztj', 'hy_cztj', 'reports/members/RechargesPage', { role: '3:2:2' }),
    row('/hy_czfstj', 'hy_czfstj', 'reports/members/RechargeMethodsPage', { role: '3:2:3' }),
    row('/hy_ckczfs', 'hy_ckczfs', 'core/EmptyPage', { instead: { label: '充值方式统计', path: '/hy_czfstj' } }),
    row('/hy_ckxftj', 'hy_ckxftj', 'core/EmptyPage', { instead: { label: '消费统计', path: '/hy_xftj' } }),
    row('/hy_ckcztj', 'hy_ckcztj', 'core/EmptyPage', { instead: { label: '充值统计', path: '/hy_cztj' } }),
    row('/sp_fltj', 'sp_fltj', 'reports/goods/ClassSalesPage', { role: '3:3:0' }),
    row('/sp_dptj', 'sp_dptj', 'reports/goods/ItemSalesPage', { role: '3:3:1' }),
    row('/sp_flthtj', 'sp_flthtj', 'reports/goods/ClassReturnsPage', { role: '3:3:2' }),
    row('/sp_dpthtj', 'sp_dpthtj', 'reports/goods/ItemReturnsPage', { role: '3:3:3' }),
    row('/sp_fctj', 'sp_fctj', 'reports/goods/PaybackPage', { role: '3:3:3' }),
    row('/fj_fjfltj', 'fj_fjfltj', 'reports/rooms/CategoriesPage', { role: '3:4:0' }),
    row('/fj_fjtj', 'fj_fjtj', 'reports/rooms/RoomsPage', { role: '3:4:1' }),
    row('/fj_sblb', 'fj_sblb', 'reports/rooms/DevicesPage', { role: '3:4:1' }),
    row('/kc_kctj', 'kc_kctj', 'reports/stock/StockPage', { role: '3:5:0' }),
    row('/kc_rktj', 'kc_rktj', 'reports/stock/InPage', { role: '3:5:1' }),
    row('/kc_cktj', 'kc_cktj', 'reports/stock/OutPage', { role: '3:5:2' }),
    row('/yd_ydlytj', 'yd_ydlytj', 'reports/bookings/RoomsPage', { role: '3:6:0' }),
    row('/yd_ygydtj', 'yd_ygydtj', 'reports/bookings/StaffPage', { role: '3:6:1' }),
    row('/setting', 'setting', 'settings/SettingsPage'),
    row('/chain', 'chain', 'account/shops/ShopsPage'),
    row('/setupindex', 'setupindex', 'settings/system/SystemPage', { role: '8:0' }),
    row('/activity', 'activity', 'stock/plain/PlainListPage'),
    row('/couponindex', 'couponindex', 'marketing/coupons/ShopCouponsPage', { role: '5:2:0' }),
    row('/billreportindex', 'billreportindex', 'bills/BillsPage', { redirect: '/billreportrealdata' }, [
      row('/nofind2', 'nofind2', 'core/NoPermissionPage'),
      row('/billreportrealdata', 'billreportrealdata', 'bills/today/TodayPage', { role: '4:0' }),
      row('/billreportphasebill', 'billreportphasebill', 'bills/consumption/ConsumptionPage', { role: '4:1' }),
      row('/goodsbill', 'goodsbill', 'bills/lines/LinesPage', { role: '4:2' }),
      row('/checkoutbill', 'checkoutbill', 'bills/checkouts/CheckoutsPage', { role: '4:3' }),
      row('/gdreport', 'gdreport', 'bills/credit/CreditPage', { role: '4:4' }),
      row('/writeoff', 'writeoff', 'bills/writeoffs/WriteoffsPage', { role: '4:5' }),
      row('/backbill', 'backbill', 'bills/returns/ReturnsPage'),
      row('/backbilldetail', 'backbilldetail', 'bills/returns/ReturnedLinesPage')
    ]),
    row('/QuickConsumeindex', 'QuickConsumeindex', 'counter/quick/QuickPage'),
    row('/realgoods', '/realgoods', 'stock/overview/OverviewPage', { role: '2:0' }),
    row('/goodslist', 'goodslist', 'stock/goods/GoodsPage', { role: '2:1:0' }),
    row('/receiptIssusDetails', 'receiptIssusDetails', 'stock/movements/MovementsPage', { role: '2:2' }),
    row('/StockAppropriationindex', 'StockAppropriationindex', 'stock/statistics/StatisticsPage'),
    row('/pandian', 'pandian', 'stock/counting/CountingPage', { role: '2:3' }),
    row('/allocation', 'allocation', 'stock/transfers/TransfersPage', { role: '2:4' }),
    row('/goodsImport', 'goodsImport', 'stock/import/ImportPage', { role: ['2:6', '2:5'] }),
    row('/sharedinvebtory', 'sharedinvebtory', 'cloud/consigned/ConsignedPage', { role: '2:5' }),
    row('/memberindex', 'memberindex', 'members/list/ListPage', { role: '1:1' }),
    row('/memberlevel', 'memberlevel', 'members/levels/LevelsPage', { role: '1:2' }),
    row('/realmemberindex', 'realmemberindex', 'members/overview/OverviewPage', { role: '1:0' }),
    row('/balancerecharge', 'balancerecharge', 'members/recharges/RechargesPage', { role: '1:3' }),
    row('/balanceused', 'balanceused', 'members/balance/BalancePage', { role: '1:4' }),
    row('/consumehistory', 'consumehistory', 'members/consumption/ConsumptionPage', { role: '1:5' }),
    row('/oprationRecord', 'oprationRecord', 'members/operations/OperationsPage', { role: '1:6' }),
    row('/memberImport', 'memberImport', 'members/import/ImportPage', { role: '1:1:7' }),
    row('/masterroleindex', 'masterroleindex', 'staff/roles/RolesPage'),
    row('/masterindex', 'masterindex', 'staff/list/ListPage'),
    row('/jiaobanindex', 'jiaobanindex', 'staff/handovers/HandoversPage'),
    row('/memberMsgIndex', 'MemberMsgIndex', 'marketing/MarketingPage', {}, [
      row('/nofind3', 'nofind3', 'core/NoPermissionPage'),
      row('/rechargeActivity', 'rechargeActivity', 'marketing/activities/RechargePage', { role: '5:3:0' }),
      row('/discountActivity', 'discountActivity', 'marketing/activities/DiscountPage', { role: '5:3:2' }),
      row('/mallActivity', 'mallActivity', 'marketing/activities/MallPage', { role: '5:3:2' }),
      row('/regActivity', 'regActivity', 'marketing/activities/RegistrationPage', { role: '5:3:1' }),
      row('/consumptionActivity', 'consumptionActivity', 'marketing/activities/ConsumptionPage', { role: '5:3:3' }),
      row('/msgHistory', 'msgHistory', 'marketing/messages/HistoryPage', { role: '5:1:2' }),
      row('/msgComp', 'msgComp', 'marketing/messages/TemplatesPage', { role: '5:1:1' }),
      row('/memberMsg', 'memberMsg', 'marketing/messages/ComposePage', { role: '5:1:0' }),
      row('/integral', 'integral', 'marketing/points/EarnedPage', { role: '5:0:0' }),
      row('/integral2', 'integral2', 'marketing/points/UsedPage', { role: '5:0:1' }),
      row('/couponDesk', 'couponDesk', 'marketing/cards/TablePage'),
      row('/couponGoods', 'couponGoods', 'marketing/cards/GoodsPage'),
      row('/couponList', 'couponList', 'marketing/coupons/CouponsPage', { role: '5:2:0' }),
      row('/couponListmx', 'couponListmx', 'marketing/coupons/ReceivedPage', { role: '5:2:1' }),
      row('/couponUsemx', 'couponUsemx', 'marketing/coupons/UsedPage', { role: '5:2:1' }),
      row('/couponDel', 'couponDel', 'marketing/coupons/RevokedPage', { role: '5:2:3' })
    ]),
    row('/microIndex', 'microIndex', 'cloud/MicroPage', { redirect: '/microservices' }, [
      row('/nofind4', 'nofind4', 'core/NoPermissionPage'),
      row('/microservices', 'microservices', 'cloud/services/ServicesPage', { role: '6:0:0' }),
      row('/onlineService', 'onlineService', 'cloud/services/OnlinePage', { role: '6:1:0' }),
      row('/warrantyservice', 'warrantyservice', 'cloud/repairs/RepairsPage', { role: '6:2:0' }),
      row('/cloudwarehouse', 'cloudwarehouse', 'cloud/warehouse/WarehousePage', { role: '6:3:0' }, [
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
    row('/finance', 'finance', 'finance/overview/OverviewPage', { role: '7:0' }),
    row('/storeExpenses', 'storeExpenses', 'finance/samples/StorePage'),
    row('/employeeExpensesbb', 'employeeExpensesbb', 'finance/payroll/PayrollPage', { role: '7:1:0' }),
    row('/employeeExpenses', 'employeeExpenses', 'finance/payroll/SalariesPage', { role: '7:1:3' }),
    row('/checkworkattendance', 'checkworkattendance', 'finance/attendance/AttendancePage', { role: '7:1:1' }),
    row('/commission', 'commission', 'finance/commission/CommissionPage', { role: '7:1:2' }),
    row('/procurementExpenses', 'procurementExpenses', 'finance/samples/ProcurementPage', { role: '7:2' }),
    row('/cashbook', 'cashbook', 'finance/cashbook/CashbookPage'),
    row('/billmanagement', 'billmanagement', 'finance/samples/DocumentsPage', { role: '7:2' }),
    row('/boss', 'boss', 'finance/owner/MonthPage', { role: '7:2' }),
    row('/boss2', 'boss2', 'finance/samples/OwnerPage', { role: '7:2' }),
    row('/boss3', 'boss3', 'core/EmptyPage', { role: '7:2', instead: { label: 'BOSS表', path: '/boss' } }),
    row('/boss4', 'boss4', 'core/EmptyPage', { role: '7:2', instead: { label: 'BOSS表', path: '/boss' } }),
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
