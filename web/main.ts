import { createApp } from 'vue'
import App from './App.vue'
import { tellFaults } from './core/faults'
import { speakChinese } from './core/locale'
import { makeRouter } from './core/router'
import './core/styles/base.css'
import { applyThemePalette, chosenSkin } from './core/theme'

// the skin first: the first page is still on its way
applyThemePalette(chosenSkin().theme)

const app = createApp(App)
speakChinese(app)
tellFaults(app)
const login = { path: '/login', name: 'login', component: () => import('./login/LoginPage.vue') }
app.use(makeRouter([login], async () => (await import('./routes')).routes)).mount('#app')
