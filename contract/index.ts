/** Everything that the page says to the server, and what comes back: one map, compiled on both sides. */
import type { DeskEndpoints } from './desk'
import type { FrameEndpoints } from './frame'
import type { LoginEndpoints } from './login'

// two areas that give one name different forms don't compile
export interface Endpoints extends LoginEndpoints, FrameEndpoints, DeskEndpoints {}

export type Ask<Path extends keyof Endpoints> = Endpoints[Path]['ask']
export type Answer<Path extends keyof Endpoints> = Endpoints[Path]['answer']

export * from './base'
export type * from './desk'
export type * from './frame'
export * from './hub'
export type * from './login'
