import type { BoardRoom } from '../../../contract'
import type { Look } from './rooms'

/** The state filter in the order of its menu: -1 lets all rooms through. */
export const states = [
  { state: -1, entry: '全部状态', statetitle: '全部状态', statecolor: '#7e7e7e', look: 'all' },
  { state: 1, entry: '使用中', statetitle: '使用中', statecolor: '#feae4d', look: 'used' },
  { state: 3, entry: '已预订', statetitle: '已预订', statecolor: '#0dd78b', look: 'booked' },
  { state: 2, entry: '维护中', statetitle: '维护中', statecolor: '#fc5451', look: 'maintained' },
  { state: 0, entry: '空闲', statetitle: '空闲中', statecolor: '#9c9c9c', look: 'free' }
] as const satisfies { state: number; look: Look | 'all'; [text: string]: unknown }[]

/** A paused room counts as what it is: in use. */
export const isShown = (room: BoardRoom, CurrentState: number) => CurrentState < 0 || room.state === CurrentState

/** The cards wear the colours of the filter. */
export const stateColours = {
  ...Object.fromEntries(states.map(({ look, statecolor }) => [`--${look}`, statecolor])),
  '--paused': '#8fb4e8'
}
