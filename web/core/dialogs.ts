import {
  inject,
  markRaw,
  onActivated,
  onDeactivated,
  provide,
  shallowReactive,
  type Component,
  type InjectionKey
} from 'vue'

export interface OpenDialog {
  key: number
  dialog: Component
  props: Record<string, unknown>
  /** What it is about (a room's id, for instance), so that all of these can be closed at once. */
  about?: string
  done(result?: unknown): void
}

type PropsOf<Dialog> = Dialog extends abstract new (...given: never) => { $props: infer Props }
  ? Props
  : Dialog extends (props: infer Props, ...more: never) => unknown
    ? Props
    : object
/** What a dialog has to be given; it says itself when it is done. */
type GivenTo<Dialog> = Omit<PropsOf<Dialog>, 'onDone'>
/** What a dialog ends with. */
type ResultOf<Dialog> = PropsOf<Dialog> extends { onDone?: (result: infer Result) => unknown } ? Result : void

/**
 * The dialogs that are open over a page, one above the other. A dialog is a component of its own: it gets props, keeps
 * them, and emits `done` with its result when it has closed. `DialogHost.vue` draws them.
 */
export function makeDialogs() {
  const shown = shallowReactive<OpenDialog[]>([])
  let last = 0
  /** The page is kept for later, and another one is shown. */
  let isLeft = false

  function drop(entry: OpenDialog) {
    const at = shown.indexOf(entry)
    if (at >= 0) shown.splice(at, 1)
  }

  return {
    shown: shown as readonly OpenDialog[],
    /** Opens a dialog; resolves with its result, or with nothing when it was closed without one. */
    open<Dialog extends Component>(
      dialog: Dialog,
      ...[props, about]: object extends GivenTo<Dialog>
        ? [props?: GivenTo<Dialog>, about?: string | number]
        : [props: GivenTo<Dialog>, about?: string | number]
    ): Promise<ResultOf<Dialog> | undefined> {
      if (isLeft) return Promise.resolve(undefined)
      return new Promise(resolve => {
        const entry: OpenDialog = {
          key: ++last,
          dialog: markRaw(dialog),
          props: { ...props },
          about: about === undefined ? undefined : String(about),
          done(result) {
            drop(entry)
            resolve(result as ResultOf<Dialog> | undefined)
          }
        }
        shown.push(entry)
      })
    },
    /** Closes all that are about the same thing, but for those that `keep` says. */
    closeAbout(about: string | number, keep: (entry: OpenDialog) => boolean = () => false) {
      for (const entry of [...shown]) if (entry.about === String(about) && !keep(entry)) entry.done()
    },
    /** Closes all of them; none opens before the page is back. */
    leave() {
      isLeft = true
      for (const entry of [...shown]) entry.done()
    },
    comeBack: () => void (isLeft = false),
    /** Remembers what lies on top. An answer that comes late asks whether it still does, or opens nothing over it. */
    mark() {
      const top = shown.at(-1)
      return () => shown.at(-1) === top
    },
    isOpen: (dialog: Component, about?: string | number) =>
      shown.some(entry => entry.dialog === dialog && (about === undefined || entry.about === String(about)))
  }
}

export type Dialogs = ReturnType<typeof makeDialogs>

const key: InjectionKey<Dialogs> = Symbol('dialogs')

/** A page's own dialogs, also for everything inside it. They close with the page, also where it is kept for later. */
export function provideDialogs() {
  const dialogs = makeDialogs()
  provide(key, dialogs)
  onDeactivated(dialogs.leave)
  onActivated(dialogs.comeBack)
  return dialogs
}

export function useDialogs(): Dialogs {
  const dialogs = inject(key, undefined)
  if (!dialogs) throw new Error('no page around this component shows dialogs')
  return dialogs
}
