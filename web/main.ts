import { createApp } from 'vue'
import App from './App.vue'
import { makeRouter } from './core/router'
import './core/styles/base.css'
import { routes } from './routes'

createApp(App).use(makeRouter(routes)).mount('#app')
