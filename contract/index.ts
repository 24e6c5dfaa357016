/** Everything that the page says to the server, and what comes back: one map, compiled on both sides. */
import type { AccountEndpoints } from './account'
import type { BillListsEndpoints } from './billLists'
import type { BillsEndpoints } from './bills'
import type { BoardEndpoints } from './board'
import type { BookingsEndpoints } from './bookings'
import type { CashbookTypesEndpoints } from './cashbookTypes'
import type { CatalogueEndpoints } from './catalogue'
import type { CategoriesEndpoints } from './categories'
import type { CloudEndpoints } from './cloud'
import type { CommissionRulesEndpoints } from './commissionRules'
import type { ConsignedEndpoints } from './consigned'
import type { CounterEndpoints } from './counter'
import type { CountingEndpoints } from './counting'
import type { CouponsEndpoints } from './coupons'
import type { DepositsEndpoints } from './deposits'
import type { DutyEndpoints } from './duty'
import type { FinanceEndpoints } from './finance'
import type { FrameEndpoints } from './frame'
import type { GoodsEndpoints } from './goods'
import type { GoodsReportsEndpoints } from './goodsReports'
import type { HandoversEndpoints } from './handovers'
import type { HoldsEndpoints } from './holds'
import type { LevelsEndpoints } from './levels'
import type { LinesEndpoints } from './lines'
import type { ListingsEndpoints } from './listings'
import type { LoginEndpoints } from './login'
import type { MaintenanceEndpoints } from './maintenance'
import type { MallEndpoints } from './mall'
import type { MallOrdersEndpoints } from './mallOrders'
import type { MarketingEndpoints } from './marketing'
import type { MemberRecordsEndpoints } from './memberRecords'
import type { MemberReportsEndpoints } from './memberReports'
import type { MembersEndpoints } from './members'
import type { MessagesEndpoints } from './messages'
import type { MovementsEndpoints } from './movements'
import type { OperationsEndpoints } from './operations'
import type { ParametersEndpoints } from './parameters'
import type { PaymentsEndpoints } from './payments'
import type { PlugsEndpoints } from './plugs'
import type { PointsEndpoints } from './points'
import type { PrintersEndpoints } from './printers'
import type { ReceiptsEndpoints } from './receipts'
import type { ReportsEndpoints } from './reports'
import type { RoomEndpoints } from './room'
import type { RoomReportsEndpoints } from './roomReports'
import type { RulesEndpoints } from './rules'
import type { SettingsEndpoints } from './settings'
import type { ShopsEndpoints } from './shops'
import type { StaffEndpoints } from './staff'
import type { StaffReportsEndpoints } from './staffReports'
import type { StockEndpoints } from './stock'
import type { TablesEndpoints } from './tables'
import type { TagsEndpoints } from './tags'
import type { TransfersEndpoints } from './transfers'
import type { WagesEndpoints } from './wages'
import type { WalletEndpoints } from './wallet'
import type { WarehouseEndpoints } from './warehouse'

// two areas that give one name different forms don't compile
export interface Endpoints
  extends
    AccountEndpoints,
    BillListsEndpoints,
    BillsEndpoints,
    BoardEndpoints,
    BookingsEndpoints,
    CashbookTypesEndpoints,
    CatalogueEndpoints,
    CategoriesEndpoints,
    CloudEndpoints,
    CommissionRulesEndpoints,
    ConsignedEndpoints,
    CounterEndpoints,
    CountingEndpoints,
    CouponsEndpoints,
    DepositsEndpoints,
    DutyEndpoints,
    FinanceEndpoints,
    FrameEndpoints,
    GoodsEndpoints,
    GoodsReportsEndpoints,
    HandoversEndpoints,
    HoldsEndpoints,
    LevelsEndpoints,
    LinesEndpoints,
    ListingsEndpoints,
    LoginEndpoints,
    MaintenanceEndpoints,
    MallEndpoints,
    MallOrdersEndpoints,
    MarketingEndpoints,
    MemberRecordsEndpoints,
    MemberReportsEndpoints,
    MembersEndpoints,
    MessagesEndpoints,
    MovementsEndpoints,
    OperationsEndpoints,
    ParametersEndpoints,
    PaymentsEndpoints,
    PlugsEndpoints,
    PointsEndpoints,
    PrintersEndpoints,
    ReceiptsEndpoints,
    ReportsEndpoints,
    RoomEndpoints,
    RoomReportsEndpoints,
    RulesEndpoints,
    SettingsEndpoints,
    ShopsEndpoints,
    StaffEndpoints,
    StaffReportsEndpoints,
    StockEndpoints,
    TablesEndpoints,
    TagsEndpoints,
    TransfersEndpoints,
    WagesEndpoints,
    WalletEndpoints,
    WarehouseEndpoints {}

export type Ask<Path extends keyof Endpoints> = Endpoints[Path]['ask']
export type Answer<Path extends keyof Endpoints> = Endpoints[Path]['answer']
/** What an answer brings that is no refusal. */
export type Result<Path extends keyof Endpoints> = Extract<Answer<Path>, { code: '1' }>['result']

export * from './account'
export * from './base'
export * from './hourMarks'
export * from './hub'
export * from './joinedRows'
export * from './levelPrices'
export * from './mall'
export * from './mallOrders'
export * from './marketing'
export * from './memberRecords'
export * from './operations'
export * from './payTypes'
export * from './rights'
export * from './rules'
export * from './stockMoves'
export * from './switches'
export type * from './billLists'
export type * from './bills'
export type * from './board'
export type * from './bookings'
export type * from './cashbookTypes'
export type * from './catalogue'
export type * from './categories'
export type * from './cloud'
export type * from './commissionRules'
export type * from './consigned'
export type * from './counter'
export type * from './counting'
export type * from './coupons'
export type * from './deposits'
export type * from './duty'
export type * from './finance'
export type * from './frame'
export type * from './goods'
export type * from './goodsReports'
export type * from './handovers'
export type * from './holds'
export type * from './levels'
export type * from './lines'
export type * from './listings'
export type * from './login'
export type * from './maintenance'
export type * from './memberReports'
export type * from './members'
export type * from './messages'
export type * from './movements'
export type * from './parameters'
export type * from './payments'
export type * from './plugs'
export type * from './points'
export type * from './printers'
export type * from './receipts'
export type * from './reports'
export type * from './room'
export type * from './roomReports'
export type * from './settings'
export type * from './shops'
export type * from './staff'
export type * from './staffReports'
export type * from './stock'
export type * from './tables'
export type * from './tags'
export type * from './transfers'
export type * from './wages'
export type * from './wallet'
export type * from './warehouse'
