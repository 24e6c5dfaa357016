import type { Component } from 'vue'
import type { Right } from '../../contract'
import { frame } from '../core/page'
import { loadScanGunConfig, scanGunModeLabel } from '../core/scanGun'
import { voiceSettingText } from '../core/voiceSetting'

export interface Tile {
  label: string
  /** The number of a setting that the server names. */
  Id?: number
  role?: Right
  /** The second line. */
  note?: () => string
  /** The help video on it. */
  video?: string
  /** Fetched when the tile is first pressed. */
  dialog?: () => Promise<{ default: Component }>
  /** What it does where the dialog is somebody else's. */
  press?: () => void
  /** A save is followed by reading the groups of tiles anew. */
  changesGroups?: true
}

/** The shop's other settings, in their order. */
export const tiles: Tile[] = [
  {
    Id: 0,
    label: '日结设置',
    role: '日结设置',
    dialog: () => import('./password/DayEndDialog.vue'),
    changesGroups: true
  },
  {
    Id: 1,
    label: '授权密码',
    role: '授权密码',
    video: '授权密码介绍',
    dialog: () => import('./password/PasswordDialog.vue')
  },
  {
    Id: 2,
    label: '手动优惠幅度设置',
    role: '手动优惠幅度设置',
    video: '手动优惠设置介绍',
    dialog: () => import('./discounts/RangesDialog.vue')
  },
  {
    Id: 3,
    label: '打印模板',
    role: '打印模板设置',
    video: '打印模板介绍',
    dialog: () => import('./templates/TemplatesDialog.vue')
  },
  {
    label: '设置记账本类型',
    role: '收支类型',
    video: '设置记账本类型介绍',
    dialog: () => import('./cashbook/TypesDialog.vue')
  },
  { label: '值班设置', role: '值班设置', video: '值班设置介绍', press: () => frame().showDutySettings() },
  { label: '设置打印机', role: '设置本地打印', dialog: () => import('./printers/PrintersDialog.vue') },
  {
    label: '扫码枪',
    note: () => scanGunModeLabel(loadScanGunConfig()),
    dialog: () => import('./scanGun/ScanGunDialog.vue')
  },
  { label: '语音设置', note: voiceSettingText, dialog: () => import('./voice/VoiceDialog.vue') },
  { label: '添加智能设备', role: '添加智能设备', dialog: () => import('./plugs/PlugsDrawer.vue') },
  { label: '积分兑换设置', role: '积分兑换设置', dialog: () => import('./points/ExchangeDialog.vue') },
  { label: '积分抵现设置', role: '积分抵现设置', dialog: () => import('./points/CashDialog.vue') },
  { label: '视频教程提示', dialog: () => import('./videos/VideosDialog.vue') },
  { label: '点单标签', dialog: () => import('./tags/TagsDialog.vue') },
  { label: '会员账户设置', dialog: () => import('./accounts/AccountsDialog.vue') }
]
