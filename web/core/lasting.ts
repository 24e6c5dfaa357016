import { KEPT } from './workstation'

/** A record that outlives the window, a restart and a logout, which empties the other storages. */
export interface Lasting {
  id: string
}

const answered = <Result>(request: IDBRequest<Result>) =>
  new Promise<Result>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
  })

/** A slow storage or server goes on behind; one that never answers keeps nobody from taking money. */
export const atMost3s = <Result>(outcome: Promise<Result>) =>
  Promise.race([outcome, new Promise<undefined>(resolve => setTimeout(resolve, 3000))])

/** Takes what the database does not: it is small, but is filled and denied on its own. */
function spareStore(name: string) {
  const start = `${KEPT}${name}:`
  const attempt = <Result>(work: () => Result) => {
    try {
      return work()
    } catch {
      return undefined
    }
  }
  return {
    /** Tells whether it is there. */
    keep: ({ id }: Lasting, text: string) =>
      attempt(() => {
        localStorage.setItem(start + id, text)
        return true
      }) ?? false,
    drop: (id: string) => attempt(() => localStorage.removeItem(start + id)),
    all: () =>
      attempt(() =>
        Object.keys(localStorage)
          .filter(key => key.startsWith(start))
          .map(key => JSON.parse(localStorage.getItem(key)!) as Lasting)
      ) ?? []
  }
}

/** The records of one kind, in a database of their own. */
export function lastingRecords(name: string, kind: string) {
  const spare = spareStore(name)
  let database: Promise<IDBDatabase> | undefined

  function open() {
    const request = indexedDB.open(name, 1)
    request.onupgradeneeded = () => request.result.createObjectStore(kind, { keyPath: 'id' })
    return answered(request)
  }

  /** Gives nothing where the database is denied or full. */
  async function inStore<Result>(mode: IDBTransactionMode, work: (store: IDBObjectStore) => IDBRequest<Result>) {
    try {
      // strict: it is on the disk when this ends, also when the power goes
      const transaction = (await (database ??= open())).transaction(kind, mode, { durability: 'strict' })
      const done = new Promise((resolve, reject) => {
        transaction.oncomplete = resolve
        transaction.onabort = reject
      })
      const result = await answered(work(transaction.objectStore(kind)))
      await done
      return result
    } catch {
      database = undefined
    }
  }

  /** What the spare store has is newer: it goes as soon as the database takes the record again. */
  async function all<Kept extends Lasting>() {
    // whoever reads waits as long as it takes: money that is overlooked would be taken twice
    const stored = (await inStore<Lasting[]>('readonly', store => store.getAll())) ?? []
    const spared = spare.all()
    return [...stored.filter(({ id }) => !spared.some(newer => newer.id === id)), ...spared] as Kept[]
  }

  return {
    /** False where nothing can be stored: then the window alone remembers, and the desk works on. */
    async keep(record: Lasting) {
      // as text first: what a form holds may be more than a storage takes
      const text = JSON.stringify(record)
      const stored = await atMost3s(inStore('readwrite', store => store.put(JSON.parse(text))))
      if (stored === undefined) return spare.keep(record, text)
      spare.drop(record.id)
      return true
    },
    drop(id: string) {
      spare.drop(id)
      return atMost3s(inStore('readwrite', store => store.delete(id)))
    },
    all,
    one: async <Kept extends Lasting>(id: string) =>
      (spare.all().find(record => record.id === id) as Kept | undefined) ??
      inStore<Kept | undefined>('readonly', store => store.get(id))
  }
}
