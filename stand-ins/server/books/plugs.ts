import type { ControlCentre } from '../../../contract'
import { kept } from '../company'

/** The shop's account at the plug service. Any account with the password of the demo may log in. */
export const controlCentre = kept((shop): ControlCentre => {
  const plug = (number: number, name: string, online = true) => ({
    id: `SW-${shop.id * 100 + number}`,
    name,
    online,
    on: false
  })
  return {
    connected: true,
    logged: false,
    account: '',
    message: '',
    devices: [
      plug(20, '松风插座'),
      plug(21, '竹里插座'),
      plug(22, '梅坞插座'),
      plug(90, '备用插座'),
      plug(91, '露台插座', false)
    ]
  }
})

export const plugPassword = 'demo1234'
