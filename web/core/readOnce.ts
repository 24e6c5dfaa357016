/** Reads what hardly changes once; what has failed, or is not `whole`, is asked for again by whoever needs it next. */
export function readOnce<Result>(read: () => Promise<Result>, whole: (found: Result) => boolean = () => true) {
  let asked: Promise<Result> | undefined
  return () =>
    (asked ??= read().then(
      found => {
        if (!whole(found)) asked = undefined
        return found
      },
      (error: unknown) => {
        asked = undefined
        throw error
      }
    ))
}
