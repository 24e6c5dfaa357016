import { inject, markRaw, provide, shallowReactive, type Component, type InjectionKey } from 'vue'

export interface OpenDialog {
  key: number
  dialog: Component
  props: Record<string, unknown>
  /** What it is about (a room's id, for instance), so that all of these can be closed at once. */
  about?: string
  done(result?: unknown): void
}

/**
 * The dialogs that are open over a page, one above the other. A dialog is a component of its own: it gets props, keeps
 * them, and emits `done` with its result when it has closed. `DialogHost.vue` draws them.
 */
export function makeDialogs() {
  const shown = shallowReactive<OpenDialog[]>([])
  let last = 0

  function drop(entry: OpenDialog) {
    const at = shown.indexOf(entry)
    if (at >= 0) shown.splice(at, 1)
  }

  return {
    shown: shown as readonly OpenDialog[],
    /** Opens a dialog; resolves with its result, or with nothing when it was closed without one. */
    open<Result = unknown>(
      dialog: Component,
      props: object = {},
      about?: string | number
    ): Promise<Result | undefined> {
      return new Promise(resolve => {
        const entry: OpenDialog = {
          key: ++last,
          dialog: markRaw(dialog),
          props: props as Record<string, unknown>,
          about: about === undefined ? undefined : String(about),
          done(result) {
            drop(entry)
            resolve(result as Result | undefined)
          }
        }
        shown.push(entry)
      })
    },
    /** Closes all that are about the same thing, but for those that `keep` says. */
    closeAbout(about: string | number, keep: (entry: OpenDialog) => boolean = () => false) {
      for (const entry of [...shown]) if (entry.about === String(about) && !keep(entry)) entry.done()
    },
    isOpen: (dialog: Component, about?: string | number) =>
      shown.some(entry => entry.dialog === dialog && (about === undefined || entry.about === String(about)))
  }
}

export type Dialogs = ReturnType<typeof makeDialogs>

const key: InjectionKey<Dialogs> = Symbol('dialogs')

/** A page's own dialogs, also for everything inside it. */
export function provideDialogs() {
  const dialogs = makeDialogs()
  provide(key, dialogs)
  return dialogs
}

export function useDialogs(): Dialogs {
  const dialogs = inject(key, undefined)
  if (!dialogs) throw new Error('no page around this component shows dialogs')
  return dialogs
}
