/*
 * Turns a stored address into the texts a form edits and back into what a save sends, and holds
 * the rules of that form. The region is split at its hyphens and joined by them again, so its
 * parts must hold none themselves. A save starts from the stored address, and the typed fields
 * replace those of the same name.
 */
import type { FormRules } from 'element-plus'
import type { MallAddress, MallAddressToSave } from '../../../../contract'
import { shownText } from '../../../core/text'

/** An address as it is typed. */
interface TypedAddress {
  region: string[]
  address_xq: string
  name: string
  tel: string
  zipcode: string
  /**
   * A missing or unreadable flag is typed as '0'.
   */
  is_default: '0' | '1'
}

export const addressTyped = (stored?: MallAddress): TypedAddress => ({
  region: shownText(stored?.address).split('-').filter(Boolean),
  address_xq: shownText(stored?.address_xq),
  name: shownText(stored?.name),
  tel: shownText(stored?.tel),
  zipcode: shownText(stored?.zipcode),
  is_default: Number(stored?.is_default) ? '1' : '0'
})

/** And back, with every field that the list gave for it. */
export const addressToSave = (typed: TypedAddress, stored?: MallAddress): MallAddressToSave => ({
  ...stored,
  Id: stored?.Id ?? 0,
  address: typed.region.join('-'),
  address_xq: typed.address_xq.trim(),
  name: typed.name.trim(),
  tel: typed.tel,
  zipcode: typed.zipcode,
  is_default: typed.is_default
})

const text = (needed: string, most: number) => [
  { required: true, whitespace: true, message: needed, trigger: 'blur' },
  {
    trigger: 'blur',
    // The length counts without outer spaces, as a save trims these texts too. An empty text
    // passes here and is left to the rule above.
    validator: (_rule: unknown, typed: string) => typed.trim().length <= most,
    message: `长度在 1 到 ${most} 个字符`
  }
]

export const addressRules: FormRules = {
  region: { required: true, type: 'array', message: '请选择所在地区', trigger: 'change' },
  address_xq: text('请输入详细地址', 30),
  name: text('请输入收货人', 8),
  tel: [
    { required: true, message: '请输入手机号码', trigger: 'blur' },
    { pattern: /^\d+$/, message: '请输入电话号码', trigger: 'blur' },
    { pattern: /^1[3-9]\d{9}$/, message: '手机号码格式如:138xxxx1234,长度11位', trigger: 'blur' }
  ]
}
