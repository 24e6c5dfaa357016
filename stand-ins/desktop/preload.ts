/** The global name under which the browser offers the road to the shell. */
export const road = 'roadToShell'

/** What the page sends on that road by itself. */
export const contextMenu = 'context-menu'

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
    addEventListener('contextmenu', ({ target }) => {
      const isEditable = target.matches('input, textarea, [contenteditable]')
      const selectionText = 'value' in target
        ? target.value.slice(target.selectionStart, target.selectionEnd)
        : String(getSelection())
      const editFlags = { canCut: isEditable && !!selectionText, canCopy: !!selectionText, canPaste: isEditable }
      void send('${contextMenu}', { isEditable, selectionText, editFlags, frame: null })
    })
    // frames inside the page get no bridge
    if (window === window.top) (function (require, module, exports) {${preload}\n})(require, { exports: {} }, {})
  }`
