/*
 * Joins the answer tables of the separate areas into the one table that holds a handler for each
 * endpoint name. It has no logic of its own: rights, reading and writing are dealt with in the
 * handlers. An area's table takes part only if it is both imported and spread below. The part of a
 * name before the slash doesn't tell where its handler lives: Tea/GetSmsList comes from `frame`,
 * Tea/GetJiaoBan from `handovers` and Tea/UpYujiezhangBill from `holds`.
 */
import type { Endpoints } from '../../../contract'
import { accountAnswers } from './account'
import { billListsAnswers } from './billLists'
import { billsAnswers } from './bills'
import { boardAnswers } from './board'
import { bookingsAnswers } from './bookings'
import { cashbookTypesAnswers } from './cashbookTypes'
import { catalogueAnswers } from './catalogue'
import { categoriesAnswers } from './categories'
import { cloudAnswers } from './cloud'
import { commissionRulesAnswers } from './commissionRules'
import { consignedAnswers } from './consigned'
import { counterAnswers } from './counter'
import { countingAnswers } from './counting'
import { couponsAnswers } from './coupons'
import { depositsAnswers } from './deposits'
import { dutyAnswers } from './duty'
import { financeAnswers } from './finance'
import { frameAnswers } from './frame'
import { goodsAnswers } from './goods'
import { goodsReportsAnswers } from './goodsReports'
import { handoversAnswers } from './handovers'
import { holdsAnswers } from './holds'
import { levelsAnswers } from './levels'
import { linesAnswers } from './lines'
import { listingsAnswers } from './listings'
import { loginAnswers } from './login'
import { maintenanceAnswers } from './maintenance'
import { mallAnswers } from './mall'
import { mallOrdersAnswers } from './mallOrders'
import { marketingAnswers } from './marketing'
import { memberRecordsAnswers } from './memberRecords'
import { memberReportsAnswers } from './memberReports'
import { membersAnswers } from './members'
import { messagesAnswers } from './messages'
import { movementsAnswers } from './movements'
import { operationsAnswers } from './operations'
import { parametersAnswers } from './parameters'
import { paymentsAnswers } from './payments'
import { plugsAnswers } from './plugs'
import { pointsAnswers } from './points'
import { printersAnswers } from './printers'
import { receiptsAnswers } from './receipts'
import { reportsAnswers } from './reports'
import { roomAnswers } from './room'
import { roomReportsAnswers } from './roomReports'
import { rulesAnswers } from './rules'
import { settingsAnswers } from './settings'
import { shopsAnswers } from './shops'
import { staffAnswers } from './staff'
import { staffReportsAnswers } from './staffReports'
import { stockAnswers } from './stock'
import { tablesAnswers } from './tables'
import { tagsAnswers } from './tags'
import { transfersAnswers } from './transfers'
import type { Answers } from './types'
import { wagesAnswers } from './wages'
import { walletAnswers } from './wallet'
import { warehouseAnswers } from './warehouse'

/**
 * The names must be unique across all tables. If two of them held the same one, the later spread
 * would replace the earlier handler without any error at run time; as long as there are no
 * duplicates, the order doesn't matter and is simply alphabetical. The spreads copy the handlers
 * once, when this module loads, so an entry added to an area's table afterwards would not appear
 * here. The type ties the joined table to the contract's `Endpoints`, so a new area needs its
 * endpoints there as well as its import and its spread here.
 */
export const answers: Answers<Endpoints> = {
  ...accountAnswers,
  ...billListsAnswers,
  ...billsAnswers,
  ...boardAnswers,
  ...bookingsAnswers,
  ...cashbookTypesAnswers,
  ...catalogueAnswers,
  ...categoriesAnswers,
  ...cloudAnswers,
  ...commissionRulesAnswers,
  ...consignedAnswers,
  ...counterAnswers,
  ...countingAnswers,
  ...couponsAnswers,
  ...depositsAnswers,
  ...dutyAnswers,
  ...financeAnswers,
  ...frameAnswers,
  ...goodsAnswers,
  ...goodsReportsAnswers,
  ...handoversAnswers,
  ...holdsAnswers,
  ...levelsAnswers,
  ...linesAnswers,
  ...listingsAnswers,
  ...loginAnswers,
  ...maintenanceAnswers,
  ...mallAnswers,
  ...mallOrdersAnswers,
  ...marketingAnswers,
  ...memberRecordsAnswers,
  ...memberReportsAnswers,
  ...membersAnswers,
  ...messagesAnswers,
  ...movementsAnswers,
  ...operationsAnswers,
  ...parametersAnswers,
  ...paymentsAnswers,
  ...plugsAnswers,
  ...pointsAnswers,
  ...printersAnswers,
  ...receiptsAnswers,
  ...reportsAnswers,
  ...roomAnswers,
  ...roomReportsAnswers,
  ...rulesAnswers,
  ...settingsAnswers,
  ...shopsAnswers,
  ...staffAnswers,
  ...staffReportsAnswers,
  ...stockAnswers,
  ...tablesAnswers,
  ...tagsAnswers,
  ...transfersAnswers,
  ...wagesAnswers,
  ...walletAnswers,
  ...warehouseAnswers
}
