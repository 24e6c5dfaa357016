/*
 * Plays an update at program start against a local feed, with shell scripts in place of the
 * installer and the system's tools. Each test builds the shell for its feed, starts it as a
 * packaged 5.0.4 and sees whether the status page, the desk or the end of the application follows.
 * What the scripts write into the test's folder proves that they ran and with which arguments.
 * These files may appear after the application has ended, so they are polled for.
 */
import { existsSync } from 'node:fs'
import type { RequestListener } from 'node:http'
import { delimiter, join } from 'node:path'
import { expect, test, type Desktop } from './desktop'

// the installed application on another system is played on this one; its tools are scripts
test.skip(process.platform === 'win32')

/**
 * Leaves its arguments in a file named installed, the sign that it was run.
 */
const installer = (desktop: Desktop) => `#!/bin/sh\necho "started with $*" > '${desktop.folder}/installed'\n`

/** Builds the shell for this feed, as the installed application, with a page to open. */
async function install(desktop: Desktop, feed: string) {
  desktop.write('web/index.html', '<!doctype html><title>desk</title><h1>desk</h1>')
  await desktop.build({ QL_FEED_ROOT: `${feed}/qlapp2026` })
}

/** Windows' signature check, which compares the installer's signer with that of the running program. */
function windows(desktop: Desktop, isSameSigner = true) {
  // The exit code is the verdict. Both files must exist and not be empty, the version must be the
  // offered one, and PSModulePath must be absent: the +set form yields text even for a variable
  // that is set but empty. The last word, true or false, then decides about the signer.
  desktop.write(
    'system/System32/WindowsPowerShell/v1.0/powershell.exe',
    `#!/bin/sh\ntest -s "$QL_INSTALLER" -a -s "$QL_PROGRAM" -a "$QL_VERSION" = 5.0.5 -a -z "\${PSModulePath+set}" && ${isSameSigner}\n`,
    0o755
  )
  // SystemRoot leads to the script above. PSModulePath is set on purpose, so the check passes only
  // if the shell takes it out first.
  return {
    packaged: true,
    platform: 'win32',
    arch: 'x64',
    environment: { SystemRoot: join(desktop.folder, 'system'), PSModulePath: 'elsewhere' }
  }
}

const isStatus = (page: { url(): string }) => page.url().startsWith('data:')
const isDesk = (page: { url(): string }) => page.url().endsWith('/index.html')

test('a newer version is installed before any desk opens; if it does not take, the next start skips it once', async ({
  desktop,
  serve
}) => {
  // Replaced at each request for the installer, so a test decides when the download ends.
  let finish = () => {}
  const feed = await serve(({ url }, answer) => {
    if (url === '/qlapp2026/exe/version.txt') return answer.writeHead(302, { Location: '/now' }).end()
    if (url === '/now') return answer.end('5.0.5 notes')
    const script = installer(desktop)
    // The announced length counts 1000 bytes that are held back, so the progress stays short of
    // its end until finish sends them as newlines, which do the script no harm.
    answer.writeHead(200, { 'Content-Length': script.length + 1000 }).write(script)
    finish = () => answer.end('\n'.repeat(1000))
  })
  await install(desktop, feed)
  const run = windows(desktop)
  desktop.start(run)
  const status = await desktop.page(isStatus)
  await expect(status.getByRole('paragraph')).toHaveText(/^正在下载新版本 \d+%，完成后自动安装$/)
  expect(desktop.windows()).toEqual([status])
  finish()
  expect(await desktop.ended()).toBe(0)
  await expect.poll(() => existsSync(join(desktop.folder, 'installed'))).toBe(true)
  expect(desktop.read('installed')).toBe('started with /S\n')

  // The script installed nothing, so the program is still 5.0.4. This start goes straight to the
  // desk, and the one after it tries the update again.
  desktop.start(run)
  await desktop.page(isDesk)
  await desktop.quit()
  desktop.start(run)
  await desktop.page(isStatus)
  finish()
  await desktop.ended()
})

/**
 * Answers the version request with the text and hands other requests to file, which by default
 * leaves them without an answer.
 */
const version =
  (text: string, file: RequestListener = () => {}): RequestListener =>
  (ask, answer) =>
    ask.url?.endsWith('version.txt') ? answer.end(text) : file(ask, answer)

for (const [name, listener, isSameSigner] of [
  ['an equal version', version('5.0.4.0')],
  ['a feed that falls silent', () => {}],
  ['a feed without a version', (_ask, answer) => answer.writeHead(404).end('6.0')],
  ['a missing installer', version('5.0.5', (_ask, answer) => answer.writeHead(404).end())],
  [
    'a download that breaks off',
    version('5.0.5', (_ask, answer) => void answer.write('#!/bin/sh', () => answer.destroy()))
  ],
  ['another publisher', version('5.0.5', (_ask, answer) => answer.end('#!/bin/sh')), false]
] as [string, RequestListener, boolean?][]) {
  test(`${name}: the desk opens`, async ({ desktop, serve }) => {
    await install(desktop, await serve(listener))
    desktop.start(windows(desktop, isSameSigner))
    const desk = await desktop.page(isDesk)
    await expect(desk.getByRole('heading')).toHaveText('desk')
    // The status window has to be gone as well, not merely covered by the desk.
    await expect.poll(desktop.windows).toEqual([desk])
    expect(existsSync(join(desktop.folder, 'installed'))).toBe(false)
  })
}

test('on macOS a script takes over when the application has ended', async ({ desktop, serve }) => {
  const asked: string[] = []
  const feed = await serve((ask, answer) => {
    asked.push(ask.url!)
    answer.end(ask.url!.endsWith('version.txt') ? '5.1' : 'image')
  })
  await install(desktop, feed)
  const tools = join(desktop.folder, 'tools')
  // it refuses the image, so nothing of this machine is touched
  desktop.write('tools/hdiutil', `#!/bin/sh\necho "$@" > '${desktop.folder}/attached'\nexit 1\n`, 0o755)
  desktop.write('tools/open', `#!/bin/sh\necho "$@" > '${desktop.folder}/opened'\n`, 0o755)
  // The folder of scripts comes first in PATH, so hdiutil and open are found there before the
  // system's own.
  const environment = { PATH: tools + delimiter + process.env.PATH }
  desktop.start({ packaged: true, platform: 'darwin', arch: 'arm64', environment })
  expect(await desktop.ended()).toBe(0)
  await expect.poll(() => existsSync(join(desktop.folder, 'opened')), { timeout: 10_000 }).toBe(true)
  // The application is opened again although attaching the image failed, so a failed update
  // doesn't leave the user without a program.
  expect(desktop.read('opened')).toBe('/Applications/qilan.app\n')
  expect(desktop.read('attached')).toContain(join(desktop.folder, 'user/temp/qilan-arm64.dmg'))
  // The platform picks the folder dmg and the processor the file name; nothing else is asked for.
  expect(asked).toEqual(['/qlapp2026/dmg/version.txt', '/qlapp2026/dmg/qilan-arm64.dmg'])
})
