/*
 * Lets the board call functions of other desk folders by file and name, loading each module when
 * it is first needed. The checkout dialog is the exception: it is loaded together with this
 * module.
 */
import type { Component } from 'vue'
import type { Desk, ChosenRoom } from '../desk'

// TEMPORARY bridge until the other folders are there
const files = import.meta.glob([
  '../{room/showRoom,opening/openBill,bookings/bookings,sale/sellGoods,maintenance/maintenance}.ts'
])
const call =
  <Args extends unknown[]>(file: string, name: string) =>
  async (...args: Args) => {
    // The glob has keys only for files that exist, so a missing one yields undefined here and ends
    // in the warning instead of a failed import.
    const module = (await files[`../${file}.ts`]?.()) as Record<string, (...args: Args) => unknown> | undefined
    if (module?.[name]) module[name](...args)
    else console.warn(`${file} is not there yet`)
  }
export const showRoom = call<[Desk, number | string]>('room/showRoom', 'showRoom')
export const openBill = call<[Desk, ChosenRoom]>('opening/openBill', 'openBill')
export const bookRoom = call<[Desk, ChosenRoom]>('bookings/bookings', 'bookRoom')
export const showBooking = call<[Desk, ChosenRoom]>('bookings/bookings', 'showBooking')
export const sellGoods = call<[Desk]>('sale/sellGoods', 'sellGoods')
export const CheckoutDialog = Object.values(
  import.meta.glob<Component>('../checkout/CheckoutDialog.vue', { eager: true, import: 'default' })
)[0]
