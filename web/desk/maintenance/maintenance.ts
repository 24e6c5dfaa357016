import type { ChosenRoom, Desk } from '../desk'

export function startMaintenance(_desk: Desk, _room: ChosenRoom) {}
export function showMaintenance(_desk: Desk, _room: ChosenRoom) {}
export function maintainAfterCheckout(_desk: Desk, _room: ChosenRoom) {}
