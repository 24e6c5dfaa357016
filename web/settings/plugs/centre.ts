import type { ControlCentre, ControlCentreAnswer, SmartSwitch } from '../../../contract'

/** A plug as the page shows it; while it is being tried it can't be moved again. */
export interface Plug extends SmartSwitch {
  testing: boolean
}
export interface Centre extends ControlCentre {
  devices: Plug[]
}

export const unreachable: Centre = {
  connected: false,
  logged: false,
  account: '',
  message: '控制中心未连接',
  devices: []
}

/** Reads the state of the control centre, whatever the letter case of its fields. */
export function ewelinkFrom(answer: { result?: ControlCentreAnswer | null; message?: string } | undefined): Centre {
  const state: ControlCentreAnswer = answer?.result ?? {}
  return {
    connected: Boolean(state.connected ?? state.Connected),
    logged: Boolean(state.logged ?? state.Logged),
    account: state.account || state.Account || '',
    message: state.message || state.Message || answer?.message || '',
    devices: (state.devices ?? state.Devices ?? []).map(device => ({
      id: device.id || device.Id || '',
      name: device.name || device.Name || '',
      online: Boolean(device.online ?? device.Online),
      on: Boolean(device.on ?? device.On),
      testing: false
    }))
  }
}
