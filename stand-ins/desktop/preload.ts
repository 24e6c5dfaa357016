import { randomUUID } from 'node:crypto'

/** The name of the road to the shell, and the script that hands it to the preload and takes it from the page. */
export function preloadScript(preload: string): [binding: string, script: string] {
  const binding = `shell${randomUUID().replaceAll('-', '')}`
  const script = `{
    const send = window.${binding}
    delete window.${binding}
    const electron = {
      contextBridge: {
        exposeInMainWorld: (name, object) => Object.defineProperty(window, name, { value: Object.freeze({ ...object }) })
      },
      ipcRenderer: { invoke: (channel, payload) => send(channel, payload) }
    }
    const require = name => {
      if (name === 'electron') return electron
      throw new Error('a sandboxed preload has no module ' + name)
    }
    // frames inside the page get no bridge
    if (window === window.top) (function (require, module, exports) {${preload}\n})(require, { exports: {} }, {})
  }`
  return [binding, script]
}
