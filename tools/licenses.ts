import { existsSync, readFileSync } from 'node:fs'
import type { Plugin } from 'vite'

const fileName = 'licenses.md'

/**
 * Writes the licences of all that the page carries beside it. Vite collects them; the notices that some come with have
 * to go along.
 */
export const withLicenses = (): Plugin => ({
  name: 'licenses',
  apply: 'build',
  config: () => ({ build: { license: { fileName } } }),
  generateBundle: {
    order: 'post',
    handler(_options, bundle) {
      const list = bundle[fileName]
      if (list?.type !== 'asset') throw new Error('Vite has written no licences')
      const modules = Object.values(bundle).flatMap(file => (file.type === 'chunk' ? file.moduleIds : []))
      const packages = new Set(modules.map(id => /^.*\/node_modules\/(?:@[^/]+\/)?[^/]+/.exec(id)?.[0]))
      for (const folder of packages) {
        if (!folder || !existsSync(`${folder}/NOTICE`)) continue
        const name = folder.split('/node_modules/').at(-1)
        list.source += `\n## ${name} - NOTICE\n\n${readFileSync(`${folder}/NOTICE`, 'utf8')}\n`
      }
    }
  }
})
