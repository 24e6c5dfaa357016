/*
 * Turns the filters of the member list into the query for one page. Days go as digits, and an
 * empty `MemberTag` is left out while the other empty filters are sent.
 */
import type { MemberListQuery } from '../../../contract'
import { digitsOf } from '../../core/dates'

/**
 * `askedMembers` takes its parameter type from this object; without the cast `Level` would be a
 * string and refuse a number.
 */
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
    CreateTime1: digitsOf(filters.createdFrom),
    CreateTime2: digitsOf(filters.createdTo),
    PassDate1: '',
    PassDate2: '',
    Birthday1: digitsOf(filters.bornFrom),
    Birthday2: digitsOf(filters.bornTo),
    State,
    ...(MemberTag && { MemberTag }),
    page,
    pagesize
  }
}
