import { expect, test } from 'vitest'
import type { Right } from '../../contract'
import { answers } from './answers/index'
import { company, resetCompany } from './company'
import { rightsOf } from './rights'
import type { Visit } from './visit'

const endpoints = [
  'Default/GetRoom',
  'Tea/deliverNewBill',
  'Tea/CloseRoom',
  'Tea/SaveBill',
  'deposit/deliverreceive',
  'Member/GetMemList',
  'UpLoad/ImportGoods',
  'Setting/GetBillRule'
] as const

test.each<[holds: Right[], refused: string]>([
  [['0:0:0'], 'CloseRoom SaveBill deliverreceive GetMemList ImportGoods GetBillRule'],
  [['0:2', '0:6:2'], 'deliverNewBill CloseRoom GetMemList ImportGoods GetBillRule'],
  [['0', '2:6'], 'GetMemList GetBillRule'],
  [['1', '2:5', '8:0:0'], 'GetRoom deliverNewBill CloseRoom SaveBill deliverreceive']
])('a role with %j asks the server in vain for what its pages do not show', async (rights, refused) => {
  resetCompany()
  const operator = { ...company.staff[0]!, role: { ...company.roles[0]!, rights: rightsOf(rights) } }
  const visit: Visit = { shop: company.shops[0]!, operator, at: new Date(), token: '', push() {} }
  const isRefused = (path: (typeof endpoints)[number]) =>
    Promise.resolve()
      .then(() => (answers[path] as (ask: object, visit: Visit) => unknown)({ model: {}, billids: '' }, visit))
      .then(
        () => false,
        ({ message }: Error) => message === '没有权限'
      )
  const found = []
  for (const path of endpoints) if (await isRefused(path)) found.push(path.split('/')[1])
  expect(found.join(' ')).toBe(refused)
})
