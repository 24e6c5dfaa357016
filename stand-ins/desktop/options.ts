/** How the desktop is to behave, handed over by whoever starts it as JSON in the variable QL_DESKTOP. */
export interface DesktopOptions {
  /** The browser's program. */
  browser: string
  headless: boolean
  /** Holds the user's data, temporary files, the browser's profile and what was printed. */
  folder: string
  version: string
  /** Poses as the installed application, and on another system. */
  packaged?: boolean
  platform?: string
  arch?: string
  /** Width and height that the system leaves free on each screen, from the left. */
  screens?: [number, number][]
}

export const options = JSON.parse(process.env.QL_DESKTOP ?? '{}') as DesktopOptions

/** Everything that a real desktop would show or do outside the windows is a line here. */
export const tell = (what: string, text: string) => console.log(`${what}: ${text}`)
