/*
 * Answers a shop's operation log by page, the latest entries first. `needs` admits the visit, and
 * the rights of the operator's role then decide which types of entry are listed at all.
 */
import {
  holds,
  loginTypes,
  operationTypes,
  type CancelledGoods,
  type Json,
  type OperationLogEntry,
  type OperationLogType,
  type OperationsEndpoints
} from '../../../contract'
import { operations } from '../books/log'
import { timeText } from '../clock'
import { needs } from '../rights'
import { done, type Visit } from '../visit'
import type { Answers } from './types'
import { pageOf } from './paging'
import { isFromTo } from './search'

/** The kinds that an operator may see. */
function visibleTypes({ operator }: Visit): OperationLogType[] {
  // Relies on the operator having a role. Each right adds its own group of types; with neither the
  // list is empty, and so is the log.
  const { rights } = operator.role!
  return [...(holds(rights, '登录日志') ? loginTypes : []), ...(holds(rights, '操作日志') ? operationTypes : [])]
}

export const operationsAnswers: Answers<OperationsEndpoints> = {
  'Log/GetOperationLog': (ask, visit) => {
    needs(visit, '登录日志', '查看操作日志')
    const { startdate, enddate, opertype, device, LogUser } = ask
    // Asking for a type that the operator may not see leaves no types, so the answer is an empty
    // page and not a refusal.
    const types = visibleTypes(visit).filter(type => !opertype || type === opertype)
    const found = operations(visit.shop)
      .filter(({ Type }) => (types as string[]).includes(Type))
      .filter(({ at }) => isFromTo(visit.shop, at, startdate, enddate))
      .filter(({ Device, Operator }) => (!device || Device === device) && (!LogUser || Operator === LogUser))
      .reverse()
      .map(({ at, CardID: _card, ...entry }): OperationLogEntry => ({
        ...entry,
        Type: entry.Type as OperationLogType,
        CreateDate: timeText(at),
        OtherData: entry.OtherData as Json<CancelledGoods>
      }))
    return done(pageOf(found, ask))
  }
}
