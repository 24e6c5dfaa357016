/** Records that outlive the window, a restart and a logout, which empties the other storages. */
export interface Lasting {
  id: string
}

const STORE = 'payments'
let database: Promise<IDBDatabase> | undefined

const answered = <Result>(request: IDBRequest<Result>) =>
  new Promise<Result>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
  })

function open() {
  const request = indexedDB.open('till', 1)
  request.onupgradeneeded = () => request.result.createObjectStore(STORE, { keyPath: 'id' })
  return answered(request)
}

/** Where nothing can be stored, the till works on: then the window alone remembers. */
async function inStore<Result>(mode: IDBTransactionMode, work: (store: IDBObjectStore) => IDBRequest<Result>) {
  try {
    // strict: it is on the disk when this ends, also when the power goes
    const transaction = (await (database ??= open())).transaction(STORE, mode, { durability: 'strict' })
    const done = new Promise((resolve, reject) => {
      transaction.oncomplete = resolve
      transaction.onabort = reject
    })
    const result = await answered(work(transaction.objectStore(STORE)))
    await done
    return result
  } catch {
    database = undefined
  }
}

// as text first: what a form holds may be more than a storage takes
export const keepLasting = (record: Lasting) =>
  inStore('readwrite', store => store.put(JSON.parse(JSON.stringify(record))))
export const dropLasting = (id: string) => inStore('readwrite', store => store.delete(id))
export const allLasting = async <Kept extends Lasting>() =>
  ((await inStore('readonly', store => store.getAll())) ?? []) as Kept[]
export const oneLasting = <Kept extends Lasting>(id: string) =>
  inStore<Kept | undefined>('readonly', store => store.get(id))
