import { theme } from './theme'

/** What a chart takes from the skin. */
export interface ChartSkin {
  /** Of series and slices, in their order. */
  series: string[]
  text: string
  /** Titles and legends of pies. */
  label: string
  grid: string
  /** Of charts by month: the line of an axis, and those across. */
  axis: string
  split: string
}

/** Behind the skin's accent. Each stands out from its ground, and from the others also where red and green are one. */
const behindAccent = {
  light:
    '#e2781f #1d9a78 #9a59be #d4476f #5f8f1c #2e4fa8 #a37b12 #7a3623 #791f75 #05585b ' +
    '#5e693a #3183ac #7d5472 #a57da1 #ab2f3f #0a5e14 #5671d8 #9f6c5d #6f4fa1',
  dark:
    '#58a8f2 #5fcf9a #e47fb8 #a99bff #f1806f #cfd15a #5cc9d6 #3c9e40 #f7bfd4 #917ba8 ' +
    '#b6770b #d25577 #617de6 #25998f #92ac18 #b1dfb9 #acd6fd #c7abd8 #76ac91'
}

export function chartSkin(place: Element): ChartSkin {
  const style = getComputedStyle(place)
  const colour = (name: string, otherwise: string) => style.getPropertyValue(`--${name}`).trim() || otherwise
  return {
    series: [colour('color1', '#409eff'), ...behindAccent[theme.darkChart ? 'dark' : 'light'].split(' ')],
    text: colour('color7', '#000'),
    label: theme.color,
    grid: 'rgba(128,128,128,.25)',
    axis: theme.darkChart ? 'rgba(230,211,184,0.45)' : '#dcdfe6',
    split: theme.darkChart ? 'rgba(230,211,184,0.16)' : '#e2e9f1'
  }
}
