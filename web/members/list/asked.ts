import type { MemberListQuery } from '../../../contract'
import { revDateFormat } from '../../core/dates'

export const noFilters = {
  MemberTag: '',
  CardName: '',
  /** Days, each end open when it is empty. */
  bornFrom: '',
  bornTo: '',
  createdFrom: '',
  createdTo: '',
  Level: '' as number | '',
  State: ''
}

/** What the member list asks for. */
export function askedMembers(filters: typeof noFilters, page: number, pagesize: number): MemberListQuery {
  const { CardName, Level, State, MemberTag } = filters
  return {
    CardName,
    Level,
    CreateTime1: revDateFormat(filters.createdFrom),
    CreateTime2: revDateFormat(filters.createdTo),
    PassDate1: '',
    PassDate2: '',
    Birthday1: revDateFormat(filters.bornFrom),
    Birthday2: revDateFormat(filters.bornTo),
    State,
    ...(MemberTag && { MemberTag }),
    page,
    pagesize
  }
}
