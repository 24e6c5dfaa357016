import { dialog, type BrowserWindow } from 'electron'
import { leaving } from './leaving'

const closing = { name: '关闭', carryOut: (window: BrowserWindow) => window.destroy() }
const reloading = { name: '重新加载', carryOut: ({ webContents }: BrowserWindow) => webContents.reload() }

/**
 * The page holds what is kept nowhere else, and wants to stay. Whoever wants it to go all the same is asked, while
 * tickets go on printing; a yes does what they wanted, and no more.
 */
export function askBeforeUnload(window: BrowserWindow) {
  const { webContents } = window
  let isClosing = false
  let isOpen = false
  let isAgreed = false
  // comes before the page is asked
  window.on('close', () => (isClosing = true))
  webContents.on('did-navigate', () => (isAgreed = false))
  webContents.on('will-prevent-unload', async event => {
    if (isAgreed) return event.preventDefault()
    const wanted = isClosing ? closing : reloading
    isClosing = false
    if (isOpen) return
    isOpen = true
    const { response } = await dialog.showMessageBox(window, {
      type: 'warning',
      title: '栖岚智慧管理系统',
      message: `收到的款、选好的商品或输入的内容还没有保存，现在${wanted.name}就会丢失。`,
      buttons: ['留在收银台', `仍然${wanted.name}`],
      defaultId: 0,
      cancelId: 0,
      noLink: true
    })
    isOpen = false
    if (window.isDestroyed()) return
    isAgreed = response === 1
    if (isAgreed) wanted.carryOut(window)
    else leaving.isWanted = false
  })
}
