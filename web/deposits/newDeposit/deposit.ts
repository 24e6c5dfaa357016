import type { DepositedGoods, DepositorChecks, DepositorRecord, NewDepositSave } from '../../../contract'
import { checksToSave, differ } from '../checks'

/** Goods as they are typed for a new deposit. */
export interface TypedGoods {
  goodsName: string
  /** What was picked from the list, if anything was; typed over, it is something else. */
  picked?: { Id: number; GoodsName: string }
  qty: number | ''
  unit: string
  days: number | ''
  place: string
  memo: string
}
export const noGoods: TypedGoods = { goodsName: '', qty: '', unit: '', days: '', place: '', memo: '' }

export interface TypedDeposit {
  /** Who was chosen from the list. */
  chosen?: Pick<DepositorRecord, 'Id' | 'name' | 'telphone'>
  name: string
  telphone: string
  checks: DepositorChecks
  /** Staff id. */
  createuer: number | ''
  next: TypedGoods
  goods: TypedGoods[]
}

export function goodsFault({ goodsName, unit, qty }: TypedGoods) {
  if (!goodsName) return { box: '商品名称', text: '请选择商品' }
  if (!unit) return { box: '单位', text: '请输入商品单位' }
  if (!qty) return { box: '寄存数量', text: '请输入寄存数量' }
}

export function depositFault({ checks, name, telphone, next, goods, createuer }: TypedDeposit) {
  if (checks.openpass && !(checks.security_password && checks.security_confirmpassword))
    return { box: checks.security_password ? '确认密码' : '密码', text: '请填写密码' }
  if (!name) return { box: '寄存人姓名', text: '寄存人姓名不能为空' }
  if (!telphone) return { box: '手机号', text: '寄存人联系方式不能为空' }
  // they would stay here without being written down
  if (next.goodsName) return `“${next.goodsName}”还没有添加到已选`
  if (!goods.length) return { box: '商品名称', text: '请添加寄存的商品' }
  if (differ(checks)) return { box: '确认密码', text: '两次输入的密码不一致！' }
  if (!createuer) return { box: '操作员工', text: '请选择员工' }
}

/** Whoever was chosen may be corrected; with another name and another phone, it is somebody else. */
const depositorId = ({ chosen, name, telphone }: TypedDeposit) =>
  chosen && (chosen.name === name || chosen.telphone === telphone) ? chosen.Id : 0

export function depositToSave(typed: TypedDeposit): NewDepositSave {
  const { name, telphone, checks, goods } = typed
  const createuser = Number(typed.createuer)
  return {
    model: { Id: depositorId(typed), name, telphone, ...checksToSave(checks), createuer: createuser },
    goods: goods.map(({ goodsName, picked, unit, place, memo, ...typed }): DepositedGoods => {
      const qty = String(typed.qty)
      const days = typed.days === '' ? 0 : String(typed.days)
      return {
        goodsName,
        goodsid: picked?.GoodsName === goodsName ? picked.Id : 0,
        qty,
        days,
        place,
        memo,
        unit,
        leftdays: days,
        getqyt: 0,
        hx: 0,
        leftqty: qty,
        createuser,
        stockplace: place
      }
    })
  }
}
