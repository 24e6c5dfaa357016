import type { Rolldown } from 'vite'

/** These modules and all that they need, in one file; what an earlier group has taken stays there. */
const group = (name: string, ...modules: string[]): Rolldown.CodeSplittingGroup => ({
  name,
  test: id => modules.some(module => id.replaceAll('\\', '/').endsWith(`/web/${module}`))
})

/**
 * The files of the built page. Each costs a way to the server and back, so what is always needed together comes
 * together; without these groups the board is made of two hundred.
 */
export const fileGroups = [
  group('login', 'main.ts', 'login/LoginPage.vue'),
  group('toasts', 'core/say.ts'),
  group('frame', 'routes.ts', 'core/permission.ts', 'frame/FramePage.vue'),
  group('desk', 'desk/DeskPage.vue'),
  { name: 'shared', test: /[\\/]web[\\/](core|shared)[\\/]/, minShareCount: 6 }
]
