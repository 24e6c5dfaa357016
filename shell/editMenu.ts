import { Menu, type WebContents } from 'electron'

/** Cutting, copying and pasting by the right mouse button, where there is something to do it with. */
export function offerEditing(contents: WebContents) {
  contents.on('context-menu', (_event, { isEditable, selectionText, editFlags, frame }) => {
    if (!isEditable && !selectionText.trim()) return
    const copying = { label: '复制', role: 'copy', enabled: editFlags.canCopy } as const
    const menu = isEditable
      ? ([
          { label: '剪切', role: 'cut', enabled: editFlags.canCut },
          copying,
          { label: '粘贴', role: 'paste', enabled: editFlags.canPaste }
        ] as const)
      : [copying]
    Menu.buildFromTemplate([...menu]).popup({ frame: frame ?? undefined })
  })
}
