import { existsSync, readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import type { Plugin } from 'vite'

const parts = fileURLToPath(new URL('../node_modules/element-plus/es/components/', import.meta.url))

/** The style files that a part of the kit names, with those of the parts that it is made of. */
function stylesOf(part: string, found = new Set<string>(), seen = new Set<string>()) {
  const list = `${parts}${part}/style/css.mjs`
  if (seen.has(part) || !existsSync(list)) return found
  seen.add(part)
  for (const [, from] of readFileSync(list, 'utf8').matchAll(/import "(.+?)"/g)) {
    const inner = /^\.\.\/\.\.\/(.+)\/style\/css\.mjs$/.exec(from!)?.[1]
    if (inner) stylesOf(inner, found, seen)
    else found.add(from!)
  }
  return found
}

const folderOf = (name: string) =>
  name
    .replace(/^(El|v(?=[A-Z]))/, '')
    .replace(/\B[A-Z]/g, '-$&')
    .toLowerCase()

/**
 * A module that takes parts of the kit in by name gets their styles with them. They lie in a layer of their own,
 * so that the styles of this house hold over them wherever and whenever they are loaded.
 */
export function kitStyles(): Plugin[] {
  return [
    {
      name: 'kit-styles-layer',
      enforce: 'pre',
      transform: {
        filter: { id: /element-plus\/theme-chalk\/[^?]+\.css/ },
        handler: code => `@layer reset, kit;\n@layer kit {${code.replace(/@charset "[^"]+";/, '')}}`
      }
    },
    {
      name: 'kit-styles',
      transform: {
        filter: { id: { exclude: /node_modules/ }, code: /from\s*['"]element-plus['"]/ },
        handler(code) {
          const named = [...code.matchAll(/import\s*\{([^}]+)\}\s*from\s*['"]element-plus['"]/g)]
          const names = named.flatMap(([, list]) => list!.split(',').map(name => name.trim().split(/\s/)[0]!))
          const styles = new Set(
            names.filter(name => /^(El|v)[A-Z]/.test(name)).flatMap(name => [...stylesOf(folderOf(name))])
          )
          return { code: code + [...styles].map(style => `\nimport ${JSON.stringify(style)}`).join(''), map: null }
        }
      }
    }
  ]
}
