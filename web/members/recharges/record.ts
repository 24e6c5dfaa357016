import { payTypes, type RechargeLogRecord } from '../../../contract'
import { roundMoney } from '../../core/money'

/** Points that became balance stand among the recharges. */
export const isExchange = ({ ChangeInfo }: Pick<RechargeLogRecord, 'ChangeInfo'>) => ChangeInfo === '提现到余额'

/** What was paid for, without the gift. */
export const rechargedMoney = ({ ChangeMoney, SongMoney }: Pick<RechargeLogRecord, 'ChangeMoney' | 'SongMoney'>) =>
  roundMoney(ChangeMoney - SongMoney)

/** A recharge can be taken back while its money is still on the card. */
export const mayCancel = (record: Pick<RechargeLogRecord, 'ChangeMoney' | 'SongMoney' | 'Money'>) =>
  rechargedMoney(record) <= record.Money

const ways = payTypes.filter(type => 'recharge' in type)

/** How it was paid, all ways in one text. */
export const returnWay = (record: Pick<RechargeLogRecord, 'ChangeInfo' | (typeof ways)[number]['recharge']>) =>
  isExchange(record)
    ? '积分兑换余额'
    : ways.flatMap(({ recharge, paytypename }) => (record[recharge] > 0 ? [paytypename] : [])).join(',')
