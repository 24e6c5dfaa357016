/** A record that outlives the window, a restart and a logout, which empties the other storages. */
export interface Lasting {
  id: string
}

const answered = <Result>(request: IDBRequest<Result>) =>
  new Promise<Result>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
  })

/** A slow storage goes on behind; one that never answers keeps nobody from taking money. */
export const atMost3s = <Result>(outcome: Promise<Result>) =>
  Promise.race([outcome, new Promise<undefined>(resolve => setTimeout(resolve, 3000))])

/** The records of one kind, in a database of their own. */
export function lastingRecords(name: string, kind: string) {
  let database: Promise<IDBDatabase> | undefined

  function open() {
    const request = indexedDB.open(name, 1)
    request.onupgradeneeded = () => request.result.createObjectStore(kind, { keyPath: 'id' })
    return answered(request)
  }

  /** Where nothing can be stored, the desk works on: then the window alone remembers. */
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

  return {
    // as text first: what a form holds may be more than a storage takes
    keep: (record: Lasting) => atMost3s(inStore('readwrite', store => store.put(JSON.parse(JSON.stringify(record))))),
    drop: (id: string) => atMost3s(inStore('readwrite', store => store.delete(id))),
    // whoever reads waits as long as it takes: money that is overlooked would be taken twice
    all: async <Kept extends Lasting>() => ((await inStore('readonly', store => store.getAll())) ?? []) as Kept[],
    one: <Kept extends Lasting>(id: string) => inStore<Kept | undefined>('readonly', store => store.get(id))
  }
}
