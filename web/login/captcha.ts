/** An answer that holds a picture, in one of the forms that the server gives it. */
type PictureAnswer = { image?: string; result?: string | { image?: string } | null } | null | undefined

/** The picture's source; empty when the answer holds none. */
export function extractImage(answer: PictureAnswer) {
  const result = answer?.result
  return (typeof result === 'object' && result?.image) || answer?.image || ''
}

interface Options<Answer> {
  request: () => Promise<Answer>
  applyImage: (source: string) => void
  onMiss?: (answer: Answer) => void
  onError?: (failure: unknown) => void
  /** Whether a new request may start while one is under way. */
  allowOverlap?: boolean
}

interface Outcome {
  outcome: 'applied' | 'empty' | 'error' | 'stale' | 'skipped'
  /** The number of the request. */
  generation: number
}

/** Fetches pictures of one kind; only the newest request's answer is shown. */
export function createCaptchaFetcher<Answer extends PictureAnswer>(options: Options<Answer>) {
  let generation = 0
  let inFlight = 0

  async function refresh(): Promise<Outcome> {
    if (inFlight && !options.allowOverlap) return { outcome: 'skipped', generation }
    const mine = ++generation
    const ended = (outcome: Outcome['outcome']): Outcome => ({ outcome, generation: mine })
    inFlight++
    try {
      const answer = await options.request()
      if (mine !== generation) return ended('stale')
      const source = extractImage(answer)
      if (source) options.applyImage(source)
      else options.onMiss?.(answer)
      return ended(source ? 'applied' : 'empty')
    } catch (failure) {
      if (mine !== generation) return ended('stale')
      options.onError?.(failure)
      return ended('error')
    } finally {
      inFlight--
    }
  }

  return { refresh, isInFlight: () => inFlight > 0, currentGeneration: () => generation }
}
