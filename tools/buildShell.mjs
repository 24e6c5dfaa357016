// Builds the desktop shell: one CommonJS file each for the shell and its preload, and the icons beside them.
import { cpSync, rmSync } from 'node:fs'
import { builtinModules } from 'node:module'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { build, runnerImport } from 'vite'

const root = fileURLToPath(new URL('..', import.meta.url))
const outside = ['electron', 'playwright-core', ...builtinModules, ...builtinModules.map(name => `node:${name}`)]

/**
 * Into `folder`. `standIn`: with the desktop stand-in, which Node finds there before the real package. `environment`
 * holds the build's settings.
 */
export async function buildShell(folder, { standIn = false, environment = process.env } = {}) {
  const { settingsFrom } = (await runnerImport(join(root, 'settings.ts'))).module
  const bundle = (entry, fileName) =>
    build({
      configFile: false,
      root,
      logLevel: 'warn',
      define: { __SETTINGS__: JSON.stringify(settingsFrom(environment)) },
      build: {
        outDir: folder,
        emptyOutDir: false,
        target: 'node20',
        minify: false,
        lib: { entry: join(root, entry), formats: ['cjs'], fileName: () => fileName },
        rolldownOptions: { external: outside }
      }
    })
  await bundle('shell/main.ts', 'shell.cjs')
  await bundle('shell/preload.ts', 'preload.cjs')
  cpSync(join(root, 'build/icons'), join(folder, 'build/icons'), { recursive: true })
  rmSync(join(folder, 'node_modules'), { recursive: true, force: true })
  if (standIn) await bundle('stand-ins/desktop/index.ts', 'node_modules/electron/index.js')
}

if (process.argv[1] === fileURLToPath(import.meta.url)) await buildShell(join(root, 'dist'))
