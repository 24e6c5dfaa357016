/*
 * Dresses the page and its charts in one of three skins. A theme name selects a set of CSS
 * variables, which are written inline on the body next to a class of that name, and the name is
 * stored under `theme`, from where the chosen skin is read back. Charts take their colours from a
 * separate reactive object that applying a palette does not touch, so changing both takes both
 * calls.
 */
import { reactive } from 'vue'
import { keepHere } from './workstation'

/**
 * These strings are stored, set as the class of the body and used as keys of the colour tables. If
 * one were renamed, workstations that had stored the old one would fall back to gold.
 */
export type ThemeName = 'custom-default' | 'custom-black_gold' | 'custom-coffee'

/** The skins in the order of their buttons. */
export const skins = [
  { key: 'standard', label: '标准', theme: 'custom-default' },
  { key: 'gold', label: '黑金', theme: 'custom-black_gold' },
  { key: 'coffee', label: '咖啡', theme: 'custom-coffee' }
] as const satisfies readonly { key: string; label: string; theme: ThemeName }[]

/**
 * Derived from the list, whose `as const` keeps the literal keys, so a new skin there widens this
 * union by itself.
 */
export type SkinKey = (typeof skins)[number]['key']

/** The skin of a theme name or a key; gold for whatever is neither. */
export const skinOf = (name: string | null) => skins.find(skin => skin.theme === name || skin.key === name) ?? skins[1]

/** The skin that this workstation has chosen. */
export const chosenSkin = () => skinOf(localStorage.getItem('theme'))

// The standard skin has no palette: the styles carry its values themselves.
const palettes: Record<string, Record<string, string>> = {
  'custom-black_gold': {
    bordercolor: 'rgba(223,191,145,.32)',
    green: '#46535b',
    green1: '#ff9c00',
    red: '#ff9c00',
    bgc1: '#27282c',
    bgc2: '#2a2f35',
    bgc3: '#22272b',
    bgc4: '#2a2f35',
    bgc5: '#fff',
    bgc6: '#2a2f35',
    bgc8: '#22272b',
    color1: '#ff9c00',
    color6: '#dfbf91',
    color7: '#fff',
    bgc9: '#282f35',
    nav_active_bg: '#2d363b',
    nav_active_color: '#ff9c00',
    room_card_title_bg: '#2d363b',
    room_card_title_color: '#fff',
    room_card_body_color: '#282f35',
    room_card_title_bg_inuse: '#ffaf32',
    room_card_body_color_inuse: '#ff9c00',
    room_card_body_color_bt: '#fff',
    room_card_body_color_time: '#fff',
    dialog_header_bg: '#2d363b',
    dialog_body_bg: '#282f35',
    input_inner: '#2d363b',
    form_label: '#929292',
    button_hover_bg: '#3f3b2f',
    button_hover_boder: '#ff9c00',
    tab_active: '#2d363b',
    table_hover: '#2d363b',
    bgc7: '#2d4c61',
    button: 'transparent',
    th: '#2d363b',
    scancode_btn_bg: '#ff9c00',
    scancode_btn_bor: '#ff9c00',
    scancode_btn_text: '#fff',
    zengsongjinebgc: '#282f35',
    yyhz_tipbgc: '#22272b',
    yyhz_tiptext: '#fff',
    quanyi_bg: '#2d363b',
    eltagvip: '#282f35',
    panelbgc: '#282f35',
    paneactive: '#fff',
    panehover: '#2d363b',
    anotherPricebgc: '#2d363b',
    orderchangebgc: 'rgba(255, 156, 0,.3)',
    orderchangeborder: '#ff9c00',
    table_jdzcolor: '#fff',
    table_jdzcolortd: '#fff'
  },
  'custom-coffee': {
    bordercolor: 'rgba(196,165,116,.42)',
    green: '#4a3b30',
    green1: '#c4a574',
    red: '#c4a574',
    bgc1: '#241c16',
    bgc2: '#2c221b',
    bgc3: '#1c1410',
    bgc4: '#2c221b',
    bgc5: '#f3eadf',
    bgc6: '#2c221b',
    bgc8: '#1c1410',
    color1: '#c4a574',
    color6: '#e6d3b8',
    color7: '#f3eadf',
    bgc9: '#2c221b',
    nav_active_bg: '#3a2e24',
    nav_active_color: '#c4a574',
    room_card_title_bg: '#3a2e24',
    room_card_title_color: '#f3eadf',
    room_card_body_color: '#2c221b',
    room_card_title_bg_inuse: '#d4b88a',
    room_card_body_color_inuse: '#c4a574',
    room_card_body_color_bt: '#1c1410',
    room_card_body_color_time: '#1c1410',
    dialog_header_bg: '#3a2e24',
    dialog_body_bg: '#2c221b',
    input_inner: '#3a2e24',
    form_label: '#a8927c',
    button_hover_bg: '#3a2e24',
    button_hover_boder: '#c4a574',
    tab_active: '#3a2e24',
    table_hover: '#3a2e24',
    bgc7: '#4a3b30',
    button: 'transparent',
    th: '#3a2e24',
    scancode_btn_bg: '#c4a574',
    scancode_btn_bor: '#c4a574',
    scancode_btn_text: '#1c1410',
    zengsongjinebgc: '#2c221b',
    yyhz_tipbgc: '#1c1410',
    yyhz_tiptext: '#f3eadf',
    quanyi_bg: '#3a2e24',
    eltagvip: '#2c221b',
    panelbgc: '#2c221b',
    paneactive: '#f3eadf',
    panehover: '#3a2e24',
    anotherPricebgc: '#3a2e24',
    orderchangebgc: 'rgba(196, 165, 116, .3)',
    orderchangeborder: '#c4a574',
    table_jdzcolor: '#f3eadf',
    table_jdzcolortd: '#f3eadf'
  }
}

/** Puts the colours of a skin on the page and remembers its name; false when the name has no palette of its own. */
export function applyThemePalette(name: string) {
  // Stored before the palette is looked up, so 'custom-default' is remembered too; with nothing
  // stored, the next start would take gold instead.
  keepHere('theme', name)
  const { body } = document
  // A plain lookup of 'constructor' would find the inherited function and pass for a palette.
  const palette = Object.hasOwn(palettes, name) && palettes[name]
  if (!palette) {
    // The attributes go as a whole, and with them any other class or inline style of the body.
    body.removeAttribute('class')
    body.removeAttribute('style')
    return false
  }
  body.className = name
  // Nothing is cleared before this, so both palettes must name the same variables: one that only
  // gold had would keep its gold value under coffee. The entry `bgc4` becomes `--bgc4`.
  for (const [variable, value] of Object.entries(palette)) body.style.setProperty(`--${variable}`, value)
  return true
}

/**
 * Unlike the palettes, this has an entry for the standard skin, since charts start from it and
 * return to it. Every entry needs the same fields, because a missing one would keep the value of
 * the skin before.
 */
const chartColours: Record<string, { backgroundColor: string; color: string; darkChart: boolean }> = {
  'custom-default': { backgroundColor: '#fff', color: '#000', darkChart: false },
  'custom-black_gold': { backgroundColor: '#282f35', color: '#ccc', darkChart: true },
  'custom-coffee': { backgroundColor: '#2c221b', color: '#f3eadf', darkChart: true }
}

/** What charts need of the skin; they draw themselves again when `backgroundColor` changes. */
export const theme = reactive({
  ...chartColours['custom-default']!,
  // Counts nothing: it copies the chart colours of the named skin over the present ones.
  increment(name: string) {
    // Assigning into the reactive object, not replacing it, keeps the references of its users
    // valid and lets Vue notice the change. An unknown name leaves the colours as they are.
    if (Object.hasOwn(chartColours, name)) Object.assign(theme, chartColours[name])
  }
})
