import { localeContextKey } from 'element-plus'
import zhCn from 'element-plus/es/locale/lang/zh-cn'
import { ref, type App } from 'vue'

/** The kit's own words (pickers, pagers, empty tables) in Chinese. */
export const speakChinese = (app: App) => app.provide(localeContextKey, ref(zhCn))
