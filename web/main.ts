import { createApp } from 'vue'
import App from './App.vue'
import { speakChinese } from './core/locale'
import { makeRouter } from './core/router'
import './core/styles/base.css'
import { applyThemePalette, chosenSkin } from './core/theme'
import { routes } from './routes'

// the skin first: the first page is still on its way
applyThemePalette(chosenSkin().theme)

const app = createApp(App)
speakChinese(app)
app.use(makeRouter(routes)).mount('#app')
