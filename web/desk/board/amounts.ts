import type { BoardRoom } from '../../../contract'

/** How long a bill's own total outweighs the figure that the board showed before. */
const LIFE = 120_000

interface Note {
  /** What the board showed before. */
  stale: number
  phrase: number
  at: number
}

/** Totals of bills that were opened on this desk. The board's answers may lag behind them for a while. */
export function makeAmounts() {
  const notes = new Map<string, Note>()

  function openedPhraseFor(room: number) {
    const note = notes.get(String(room))
    // a note from the future is one from before this computer's clock was set back
    if (note && Math.abs(Date.now() - note.at) > LIFE) notes.delete(String(room))
    else return note
  }

  return {
    /** The room with its bill's own total, unless the server has sent a newer figure meanwhile. */
    noteOpenedPhrase(room: BoardRoom, phrase: number): BoardRoom {
      const note = openedPhraseFor(room.roomid)
      const shown = Number(room.phrase)
      if (note && shown !== note.stale && shown !== note.phrase) return room
      notes.set(String(room.roomid), { stale: note?.stale ?? shown, phrase, at: Date.now() })
      return shown === phrase ? room : { ...room, phrase }
    },
    /** A row of the server, which may still carry the old figure. */
    applyOpenedPhrase(room: BoardRoom): BoardRoom {
      const note = openedPhraseFor(room.roomid)
      return note && Number(room.phrase) === note.stale ? { ...room, phrase: note.phrase } : room
    }
  }
}
