/** The names of the videos in what the shell says of its package; nothing where it has none. */
export const videosIn = (answer: unknown): string[] | undefined => {
  const names = Array.isArray(answer) ? answer.filter(name => typeof name === 'string' && name.includes('.mp4')) : []
  return names.length ? (names as string[]) : undefined
}

/** Versions are compared without their dots: "1.10" is 110. */
const number = (version: unknown) => Number.parseInt(String(version ?? '').replaceAll('.', ''), 10)

/** Whether the server has a newer package than this computer. */
export function isOutdated(versions: unknown): boolean {
  const { local, cloud } = (versions ?? {}) as { local?: unknown; cloud?: unknown }
  return number(local) < number(cloud)
}
