import type { Component } from 'vue'
import type { Right } from '../../contract'

export interface Tile {
  label: string
  role?: Right
  /** Fetched when the tile is first pressed. */
  dialog: () => Promise<{ default: Component }>
}

/** The shop's settings, in their order. */
export const tiles: Tile[] = [
  { label: '积分兑换设置', role: '5:0:3', dialog: () => import('./points/ExchangeDialog.vue') },
  { label: '积分抵现设置', role: '5:0:2', dialog: () => import('./points/CashDialog.vue') },
  { label: '会员账户设置', dialog: () => import('./accounts/AccountsDialog.vue') }
]
