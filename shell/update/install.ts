import { execFile, spawn } from 'node:child_process'
import { once } from 'node:events'
import { rm, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { promisify } from 'node:util'
import { app } from 'electron'
import { settings } from '../../settings'
import { macUpdateScript } from './macScript'
import { shortest } from './version'

/** Starts the installation and ends the application; fails, with nothing started, when anything is not as it should be. */
export async function install(installer: string, version: string) {
  if (process.platform === 'win32') {
    await verify(installer, version)
    await start(installer, ['/S'])
  } else {
    // the script verifies the application that it finds in the image
    const script = join(app.getPath('temp'), 'qilan-update.sh')
    await rm(script, { force: true })
    await writeFile(script, macUpdateScript(settings.publisherMac, version), { mode: 0o755 })
    await start('/bin/bash', [script, installer, String(process.pid)])
  }
  app.exit(0)
}

async function start(command: string, args: string[]) {
  const child = spawn(command, args, { detached: true, stdio: 'ignore', windowsHide: true })
  await once(child, 'spawn')
  child.unref()
}

/**
 * The installer must be signed in the name that the running program is signed in. The rest of a certificate's subject
 * changes when it is renewed. It must also be of the version that was promised: an old one is signed just as well. What
 * is compared travels in the environment, where no letter is lost to a code page or read as a command.
 */
async function verify(installer: string, version: string) {
  const check = `
    $ErrorActionPreference = 'Stop'
    $fresh = Get-AuthenticodeSignature -LiteralPath $env:QL_INSTALLER
    $running = Get-AuthenticodeSignature -LiteralPath $env:QL_PROGRAM
    $names = $fresh, $running | ForEach-Object { $_.SignerCertificate.GetNameInfo('SimpleName', $false) }
    $version = (Get-Item -LiteralPath $env:QL_INSTALLER).VersionInfo.ProductVersion.Trim() -replace '(\\.0+)+$'
    exit [int](-not ($fresh.Status -eq 'Valid' -and $names[0] -and $names[0] -ceq $names[1] -and
      $version -ceq $env:QL_VERSION))`
  // another PowerShell's modules, named by whoever started us, would not load; an empty list of them hides its own
  const environment = Object.entries(process.env).filter(([name]) => name.toUpperCase() !== 'PSMODULEPATH')
  const powershell = join(process.env.SystemRoot ?? 'C:\\Windows', 'System32/WindowsPowerShell/v1.0/powershell.exe')
  await promisify(execFile)(powershell, ['-NoProfile', '-NonInteractive', '-InputFormat', 'None', '-Command', check], {
    windowsHide: true,
    // it asks the net for revoked certificates
    timeout: 60_000,
    env: {
      ...Object.fromEntries(environment),
      QL_INSTALLER: installer,
      QL_PROGRAM: process.execPath,
      QL_VERSION: shortest(version)
    }
  })
}
