import { pinyin } from 'pinyin-pro'

/**
 * The short code of a name: the initials of its words in pinyin, letters and digits as they are. It brings a dictionary
 * along, so a page loads it only where it is used.
 */
export const nameCode = (name: string) =>
  pinyin(name, { pattern: 'first', toneType: 'none', type: 'array', nonZh: 'consecutive' })
    .join('')
    .replace(/[^a-z0-9]/gi, '')
    .toUpperCase()
