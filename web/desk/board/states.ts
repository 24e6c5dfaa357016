import type { BoardRoom } from '../../../contract'
import type { Look } from './rooms'

/**
 * The state filter in the order of its menu: -1 lets all rooms through. The numbers are the server's, which loads the
 * rooms of one state alone when a kind is chosen: none can be added here. What only hides rooms that are loaded is a
 * filter of its own in `useFilters.ts`.
 */
export const states = [
  { state: -1, entry: '全部状态', title: '全部状态', colour: '#7e7e7e', look: 'all' },
  { state: 1, entry: '使用中', title: '使用中', colour: '#feae4d', look: 'used' },
  { state: 3, entry: '已预订', title: '已预订', colour: '#0dd78b', look: 'booked' },
  { state: 2, entry: '维护中', title: '维护中', colour: '#fc5451', look: 'maintained' },
  { state: 0, entry: '空闲', title: '空闲中', colour: '#9c9c9c', look: 'free' }
] as const satisfies { state: number; look: Look | 'all'; [text: string]: unknown }[]

/** A paused room counts as what it is: in use. */
export const isInState = (room: BoardRoom, shownState: number) => shownState < 0 || room.state === shownState

/** The cards wear the colours of the filter. */
export const stateColours = {
  ...Object.fromEntries(states.map(({ look, colour }) => [`--${look}`, colour])),
  '--paused': '#8fb4e8'
}
