import { createApp } from 'vue'
// with the frame, which loads this: a question must open also when the line has gone since
import './boxes'
import NoticeColumn from './NoticeColumn.vue'

// an application of its own: what nobody may miss still stands there after a logout
createApp(NoticeColumn).mount(document.createElement('div'))
