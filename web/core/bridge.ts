import { bridgeName, channelNames, type Bridge, type Channels } from '../../contract/bridge'

const bridge = (globalThis as { [bridgeName]?: Bridge })[bridgeName]

type Payload<Name extends keyof Channels> = undefined extends Channels[Name]['ask']
  ? [payload?: Channels[Name]['ask']]
  : [payload: Channels[Name]['ask']]

/** Asks the shell. In an ordinary browser there is none, and every question is answered with nothing. */
export async function ipcInvoke<Name extends keyof Channels>(
  name: Name,
  ...[payload]: Payload<Name>
): Promise<Channels[Name]['answer'] | undefined> {
  return bridge?.invoke(channelNames[name], payload) as Promise<Channels[Name]['answer'] | undefined>
}
