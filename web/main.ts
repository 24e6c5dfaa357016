import { createApp } from 'vue'
import App from './App.vue'
import { tellFaults } from './core/faults'
import { makeRouter } from './core/router'
import './core/styles/base.css'
import { applyThemePalette, chosenSkin } from './core/theme'

// the skin first: the first page is still on its way
applyThemePalette(chosenSkin().theme)

const app = createApp(App)
tellFaults(app)
const login = { path: '/login', name: 'login', component: () => import('./login/LoginPage.vue') }
const rest = async () => {
  const [{ routes }, { speakChinese }] = await Promise.all([import('./routes'), import('./core/locale')])
  speakChinese(app)
  return routes
}
const router = makeRouter([login], rest)
app.use(router).mount('#app')

// The login page comes first; what it opens follows when it rests. Without a network the login itself tells of it.
const fetchFirst = async () => (await import('./routes')).fetchFirst()
const rests = () => requestIdleCallback(() => void fetchFirst().catch(() => {}))
void router.isReady().then(() => setTimeout(rests, 300))
