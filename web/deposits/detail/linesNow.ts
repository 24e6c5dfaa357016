import type { DepositOrder } from '../../../contract'
import { quietly } from '../../core/accepted'
import { post } from '../../core/requests'

/** A deposit as another desk may have left it meanwhile: none once it is deleted, nothing without an answer. */
export const linesNow = async ({ Id, name, telphone }: DepositOrder) =>
  (await quietly(post('deposit/GetDepositOrderByTel', { name, telphone, Id })))?.dt
