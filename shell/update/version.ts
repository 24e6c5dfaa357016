const pattern = /^\d+(\.\d+){0,3}$/

/** The same for 5.1 and 5.1.0: an installer writes more parts than a feed has to. */
export const shortest = (version: string) => version.replace(/(\.0+)+$/, '')

export function isNewer(remote: string, local: string) {
  if (!pattern.test(remote)) return false
  const [theirs, ours] = [remote, local].map(version => version.split('.').map(part => Number(part) || 0))
  for (let place = 0; place < Math.max(theirs.length, ours.length); place++) {
    const difference = (theirs[place] ?? 0) - (ours[place] ?? 0)
    if (difference) return difference > 0
  }
  return false
}
