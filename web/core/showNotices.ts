import { createApp } from 'vue'
import NoticeColumn from './NoticeColumn.vue'

// an application of its own: what nobody may miss still stands there after a logout
createApp(NoticeColumn).mount(document.createElement('div'))
