import { inject, provide, reactive, type InjectionKey } from 'vue'
import type { RangeKind } from '../../core/dates'
import { post } from '../../core/requests'
import { useSmsCode } from '../sms/useSmsCode'

const sent = '验证码已发送，至本店绑定手机号码'

/** What outlives the wallet's dialogs while their page is open. */
const makeMemory = () => ({
  /** What was typed for the last top-up, and the amount that was offered and chosen. */
  topUp: reactive({ amount: 200 as number | '', preset: 200 }),
  records: reactive({ size: 20, kind: 0 as RangeKind }),
  withdrawalCode: useSmsCode(() => post('GysBankTixian/SendSmsCodeAddBankTixian'), sent),
  cardCode: useSmsCode(() => post('GysBanks/SendSmsCodeAddBank'), sent)
})

const key: InjectionKey<ReturnType<typeof makeMemory>> = Symbol('wallet')

export const provideMemory = () => provide(key, makeMemory())

export function useMemory() {
  const memory = inject(key, undefined)
  if (!memory) throw new Error('no page around this dialog has a wallet')
  return memory
}
