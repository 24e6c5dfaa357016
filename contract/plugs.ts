import type { Envelope } from './base'

/** Power plugs of the eWeLink service, which the server reaches for the shop. */

export interface SmartSwitch {
  id: string
  name: string
  online: boolean
  on: boolean
}

/** The server's link to the service: connected, and logged in with the shop's account. */
export interface ControlCentre {
  connected: boolean
  logged: boolean
  account: string
  message: string
  devices: SmartSwitch[]
}

/** Servers write these fields small or with a capital, and leave some out. */
type EitherCase<Shape> = Partial<Shape & { [Field in keyof Shape & string as Capitalize<Field>]: Shape[Field] }>
export type ControlCentreAnswer = EitherCase<Omit<ControlCentre, 'devices'> & { devices: EitherCase<SmartSwitch>[] }>

/** A refusal may tell the state as well; its reason is the message. */
type Centre = { code: string; result?: ControlCentreAnswer | null; message?: string }

export interface PlugsEndpoints {
  'Default/EwelinkStatus': { ask: Record<string, never>; answer: Centre }
  'Default/EwelinkLogin': { ask: { account: string; password: string }; answer: Centre }
  'Default/EwelinkSwitch': { ask: { device: string; on: boolean }; answer: Centre }
  /** Binds a plug to a room; an empty code unbinds. "0" means saved, with a notice; any other code than "1" refused. */
  'Default/Upsmartroom': {
    ask: { Id: number; smartdevice: string }
    answer: Envelope<null> | { code: '2'; result?: string; message?: string }
  }
}
