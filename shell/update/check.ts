/*
 * Takes one update from the feed's version text to the started installer, while the status window
 * tells each step. Every failure ends in false, so the caller can go on.
 */
import { join } from 'node:path'
import { app } from 'electron'
import { settings } from '../../settings'
import { attemptFailed, noteAttempt } from './attempt'
import { download, feed, readVersion } from './feed'
import { install } from './install'
import { removeStatus, showStatus } from './status'
import { isNewer } from './version'

let busy = false

/** True when an update is being installed; the application is then ending. Whatever fails, the desk opens. */
export async function checkForUpdate() {
  const source = feed(process.platform, process.arch)
  if (!app.isPackaged || !source || busy) return false
  busy = true
  try {
    const root = `${settings.feedRoot}/${source.folder}`
    const version = await readVersion(`${root}/version.txt`)
    // The order counts: attemptFailed deletes the note it reads, so it is asked only about a newer
    // version.
    if (!isNewer(version, app.getVersion()) || attemptFailed(version)) return false
    // Noted before the download, so a download that fails also makes the next check skip this
    // version once.
    noteAttempt(version)
    showStatus(`发现新版本 ${version}，正在下载`)
    const installer = join(app.getPath('temp'), source.installer)
    await download(`${root}/${source.installer}`, installer, percent =>
      showStatus(`正在下载新版本 ${percent}%，完成后自动安装`)
    )
    showStatus('正在安装，请稍候')
    await install(installer, version)
    return true
  } catch {
    return false
  } finally {
    busy = false
    removeStatus()
  }
}
