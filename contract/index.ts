/** Everything that the page says to the server, and what comes back: one map, compiled on both sides. */
import type { DeskEndpoints } from './desk'
import type { FrameEndpoints } from './frame'
import type { GoodsEndpoints } from './goods'
import type { LoginEndpoints } from './login'
import type { MembersEndpoints } from './members'
import type { PaymentsEndpoints } from './payments'
import type { ReceiptEndpoints } from './receipts'

// two areas that give one name different forms don't compile
export interface Endpoints
  extends
    LoginEndpoints,
    FrameEndpoints,
    DeskEndpoints,
    GoodsEndpoints,
    MembersEndpoints,
    PaymentsEndpoints,
    ReceiptEndpoints {}

export type Ask<Path extends keyof Endpoints> = Endpoints[Path]['ask']
export type Answer<Path extends keyof Endpoints> = Endpoints[Path]['answer']

export * from './base'
export type * from './desk'
export type * from './frame'
export type * from './goods'
export * from './hub'
export type * from './login'
export type * from './members'
export type * from './payments'
export type * from './receipts'
