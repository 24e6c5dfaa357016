import type { Envelope } from '../../contract'

/** Sends the rows that were changed. Another desk may have made the same changes and left none: that is saved as well. */
export const sendChanged = <Row>(
  _list: Row[],
  send: (ask: { _list: Row[] }) => Promise<Envelope<number>>
): Promise<Envelope<number>> => (_list.length ? send({ _list }) : Promise.resolve({ code: '1', result: 1 }))
