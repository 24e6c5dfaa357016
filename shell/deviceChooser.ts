/*
 * Shows a modal window with one link per device and resolves with the place of the clicked one. A
 * click starts a navigation, which `keepInPlace` stops and hands on as an address; the number at
 * its end is the answer.
 */
import { BrowserWindow } from 'electron'
import { keepInPlace } from './guards'
import { inlinePage, textAsHtml } from './inlinePage'

/**
 * Names under `.invalid` are reserved and resolve nowhere; the prefix only marks an address as an
 * answer from this page.
 */
const choice = 'https://choice.invalid/'

const style = `
  body { margin: 0; padding: 16px; font: 14px/1.5 sans-serif; background: #22272b; color: #dfbf91 }
  h2 { margin: 0 0 12px; font-size: 16px; font-weight: 500 }
  a { display: block; padding: 10px 12px; margin-bottom: 8px; border: 1px solid #dfbf9166; border-radius: 4px;
    color: inherit; text-decoration: none; overflow-wrap: anywhere }
  a:hover, a:focus { background: #dfbf9122; outline: none }`

/** Lets the user choose from a list; -1 when the window is closed without a choice. */
export function chooseDevice(parent: BrowserWindow, names: string[]): Promise<number> {
  const window = new BrowserWindow({
    parent,
    modal: true,
    width: 440,
    height: 420,
    title: '选择扫码枪',
    minimizable: false,
    maximizable: false,
    autoHideMenuBar: true,
    // the page has no script and no bridge: a choice is a link that is never followed
    webPreferences: { sandbox: true, contextIsolation: true, nodeIntegration: false, javascript: false }
  })
  // The link carries the place in `names`, not the name, so two devices of the same name stay
  // apart: the third one ends in 2.
  const links = names.map((name, place) => `<a href="${choice}${place}">${textAsHtml(name || '未命名设备')}</a>`)
  const body = names.length
    ? `<h2>选择扫码枪</h2>${links.join('')}`
    : '<h2>没有找到设备</h2><p>请接好扫码枪后再试。</p>'
  const cancel = `<a href="${choice}-1">取消</a>`
  return new Promise(resolve => {
    keepInPlace(
      window.webContents,
      () => false,
      address => {
        if (!address.startsWith(choice)) return
        // Has to come before `destroy`, which emits 'closed': a promise keeps its first result, so
        // the -1 from there no longer counts. The cancel link gives -1 by this same way.
        resolve(Number(address.slice(choice.length)))
        window.destroy()
      }
    )
    window.on('closed', () => resolve(-1))
    window.loadURL(inlinePage('选择扫码枪', style, body + cancel)).catch(() => {})
  })
}
