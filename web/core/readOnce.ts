/** Reads what hardly changes once; what has failed is asked for again by whoever needs it next. */
export function readOnce<Result>(read: () => Promise<Result>) {
  let asked: Promise<Result> | undefined
  return () =>
    (asked ??= read().catch((error: unknown) => {
      asked = undefined
      throw error
    }))
}
