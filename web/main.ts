import { createApp } from 'vue'
import App from './App.vue'
import { speakChinese } from './core/locale'
import { makeRouter } from './core/router'
import './core/styles/base.css'
import { routes } from './routes'

const app = createApp(App)
speakChinese(app)
app.use(makeRouter(routes)).mount('#app')
