import type { SalarySetting } from '../../../contract'

/** What each month begins with, as it is typed for one of the staff. */
type TypedSetting = Record<keyof typeof labels, number | string> & { MasterName: string }
const labels = { Dixin: '底薪', Quanqin: '全勤', Quanqinjiang: '全勤奖' }
const fields = Object.keys(labels) as (keyof typeof labels)[]

/**
 * Some rows have no number of their own: those go by name, and by their order among equal names. Where any of them has
 * changed, nobody knows any more which one is which: they all go by new keys, and what was typed for them is dropped.
 */
function keyed(list: readonly SalarySetting[]): [key: string, row: SalarySetting][] {
  const nameless = list.filter(({ MasterID }) => !MasterID)
  const state = JSON.stringify(nameless)
  return list.map(row => {
    if (row.MasterID) return [`#${row.MasterID}`, row]
    const equal = nameless.filter(({ MasterName }) => MasterName === row.MasterName)
    return [`${row.MasterName} ${equal.indexOf(row)} ${state}`, row]
  })
}

export const typedSettings = (list: readonly SalarySetting[]): Record<string, TypedSetting> =>
  Object.fromEntries(
    keyed(list).map(([key, { MasterName, Dixin, Quanqin, Quanqinjiang }]) => [
      key,
      { MasterName, Dixin, Quanqin: Number(Quanqin), Quanqinjiang }
    ])
  )

/** The rows that are no longer as they were, whole and with numbers. */
export const changedSettings = (list: readonly SalarySetting[], typed: Record<string, TypedSetting>) =>
  keyed(list).flatMap(([key, row]) => {
    const own = typed[key]
    if (!own || fields.every(field => Number(own[field]) === Number(row[field]))) return []
    return [{ ...row, ...Object.fromEntries(fields.map(field => [field, Number(own[field])])) }]
  })

/** What somebody else has changed, for whoever has this form open. */
export function toldSetting([key, field]: string[], now: unknown, list: readonly SalarySetting[]) {
  const row = keyed(list).find(([known]) => known === key)?.[1]
  if (!row) return
  if (field) return `${row.MasterName} ${labels[field as keyof typeof labels]}${String(now)}`
  return row.MasterID ? undefined : `${row.MasterName}没有工号，填写的内容没有保留，请重新填写`
}
