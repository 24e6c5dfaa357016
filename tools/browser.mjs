// Finds the browser that the tests and the desktop stand-in drive.
import { spawnSync } from 'node:child_process'
import { existsSync, mkdirSync, mkdtempSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs'
import { delimiter, dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'

const modules = fileURLToPath(new URL('../node_modules', import.meta.url))

/** A browser without windows: on Linux the packaged one, which needs nothing but this project's packages. */
export function findBrowser() {
  const path = process.platform === 'linux' && process.arch === 'x64' ? packagedBrowser() : installedBrowser()
  if (!path) throw new Error('Install Chrome, Edge or Chromium to run this.')
  return path
}

/** Chrome, Edge or Chromium as a person has it, or nothing. */
export function installedBrowser() {
  const { env, platform } = process
  if (platform === 'darwin') {
    const names = ['Google Chrome', 'Microsoft Edge', 'Chromium']
    return names.map(name => `/Applications/${name}.app/Contents/MacOS/${name}`).find(existsSync)
  }
  const [folders, names] =
    platform === 'win32'
      ? [
          [env.PROGRAMFILES, env['PROGRAMFILES(X86)'], env.LOCALAPPDATA],
          ['Google/Chrome/Application/chrome.exe', 'Microsoft/Edge/Application/msedge.exe']
        ]
      : [(env.PATH ?? '').split(delimiter), ['google-chrome', 'microsoft-edge', 'chromium', 'chromium-browser']]
  return names.flatMap(name => folders.filter(Boolean).map(folder => join(folder, name))).find(existsSync)
}

/** Unpacked once, in a folder of its own that appears whole: several test runs may come here at the same time. */
function packagedBrowser() {
  const { version } = JSON.parse(readFileSync(join(modules, '@sparticuz/chromium/package.json'), 'utf8'))
  const folder = join(modules, `.cache/chromium-${version}`)
  const path = join(folder, 'chromium')
  if (!existsSync(path)) unpackBrowser(folder)
  lend(folder, path)
  return path
}

function unpackBrowser(folder) {
  mkdirSync(dirname(folder), { recursive: true })
  const fresh = mkdtempSync(`${folder}-`)
  const unpack = `import('@sparticuz/chromium').then(({ default: chromium }) => chromium.executablePath())`
  const { status, stderr } = spawnSync(process.execPath, ['--input-type=module', '--eval', unpack], {
    cwd: modules,
    // the package adds the libraries that a bare system lacks only where it believes to be on one
    env: { ...process.env, TMPDIR: fresh, AWS_EXECUTION_ENV: 'nodejs22.x' },
    encoding: 'utf8'
  })
  if (status !== 0) throw new Error(`The packaged browser could not be unpacked: ${stderr}`)
  const fonts = join(folder, 'fonts')
  writeFileSync(
    join(fresh, 'fonts/fonts.conf'),
    `<fontconfig><dir>${fonts}</dir><cachedir>${fonts}/cache</cachedir></fontconfig>`
  )
  try {
    renameSync(fresh, folder)
  } catch {
    rmSync(fresh, { recursive: true }) // another run was faster
  }
}

/** The package has what a bare system lacks: everything that this process starts finds it. */
function lend(folder, path) {
  const { env } = process
  const { stdout } = spawnSync('ldd', [path], { encoding: 'utf8' })
  if (stdout?.includes('not found'))
    env.LD_LIBRARY_PATH = [join(folder, 'al2023/lib'), env.LD_LIBRARY_PATH].filter(Boolean).join(delimiter)
  if (!existsSync('/etc/fonts/fonts.conf')) env.FONTCONFIG_PATH ??= join(folder, 'fonts')
}
