/** The global name under which the browser offers the road to the shell. */
export const road = 'roadToShell'

/** Hands the road to the preload and takes it from the page. */
export const preloadScript = (preload: string) => `{
    const send = window.${road}
    delete window.${road}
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
