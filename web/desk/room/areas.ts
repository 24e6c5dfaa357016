/* eslint-disable */
// TEMPORARY bridge until the other folders are there
const files = import.meta.glob([
  '../{order/addGoods,lines/lines,tables/tables,holds/holds,prepaid/prepaid,members/members,deposits/deposits,checkout/checkOut}.ts'
])
const call =
  (file: string, name: string) =>
  async (...args: any[]): Promise<any> => {
    const module = (await files[`../${file}.ts`]?.()) as Record<string, (...args: any[]) => unknown> | undefined
    if (module?.[name]) return module[name](...args)
    console.warn(`${file} ${name} is not there yet`)
  }
export const addGoods = call('order/addGoods', 'addGoods')
export const giveAwayLine = call('lines/lines', 'giveAwayLine')
export const moveLine = call('lines/lines', 'moveLine')
export const cancelLine = call('lines/lines', 'cancelLine')
export const changeTable = call('tables/tables', 'changeTable')
export const mergeBills = call('tables/tables', 'mergeBills')
export const cancelMerge = call('tables/tables', 'cancelMerge')
export const pauseClock = call('tables/tables', 'pauseClock')
export const resumeClock = call('tables/tables', 'resumeClock')
export const voidPause = call('tables/tables', 'voidPause')
export const modifyBill = call('tables/tables', 'modifyBill')
export const voidBill = call('tables/tables', 'voidBill')
export const canVoidEmptyOpen = (record: any) =>
  !record.currentBillDetail.some((l: any) => l.state <= 1) && !record.mergeBills.length
export const preCheckout = call('holds/holds', 'preCheckout')
export const continueConsuming = call('holds/holds', 'continueConsuming')
export const setPreCheckoutTime = call('holds/holds', 'setPreCheckoutTime')
export const cancelPreCheckoutTime = call('holds/holds', 'cancelPreCheckoutTime')
export const addPrepaid = call('prepaid/prepaid', 'addPrepaid')
export const returnPrepaid = call('prepaid/prepaid', 'returnPrepaid')
export const linkMember = call('members/members', 'linkMember')
export const unlinkMember = call('members/members', 'unlinkMember')
export const pickUp = call('deposits/deposits', 'pickUp')
export const cancelPickup = call('deposits/deposits', 'cancelPickup')
export const checkOut = call('checkout/checkOut', 'checkOut')
