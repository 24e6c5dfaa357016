import type { OutputChunk } from 'rolldown'
import type { Plugin } from 'vite'

/**
 * Names the login page's files in the start page, so that they come together with the start script instead of after
 * it: nobody works before logging in.
 */
export const loginFirst = (): Plugin => ({
  name: 'login-first',
  apply: 'build',
  transformIndexHtml: {
    order: 'post',
    handler(_html, { bundle = {} }) {
      const chunks = Object.values(bundle).filter((file): file is OutputChunk => file.type === 'chunk')
      const login = chunks.find(chunk => chunk.facadeModuleId?.endsWith('/login/LoginPage.vue'))
      if (!login) throw new Error('the login page has moved')
      const needed = new Set<string>()
      const styles = new Set<string>()
      const take = (name: string) => {
        const chunk = chunks.find(chunk => chunk.fileName === name)
        if (!chunk || chunk.isEntry || needed.has(name)) return
        needed.add(name)
        chunk.viteMetadata?.importedCss.forEach(style => styles.add(style))
        chunk.imports.forEach(take)
      }
      take(login.fileName)
      const link = (attrs: Record<string, string | boolean>) => ({ tag: 'link', attrs, injectTo: 'head' as const })
      return [
        ...[...needed].map(name => link({ rel: 'modulepreload', crossorigin: true, href: `./${name}` })),
        ...[...styles].map(name => link({ rel: 'preload', as: 'style', crossorigin: true, href: `./${name}` }))
      ]
    }
  }
})
