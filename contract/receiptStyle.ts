/**
 * The look of everything that is printed on a receipt roll. The page puts it behind its own styles, where it wins
 * over them; the shell puts it at the head of every print document, for markup that comes without.
 */

/** Selectors, and declarations that win over the page's own. */
type Rule = [selectors: string, forced: string, plain?: string]

/**
 * Holds one selector without a comma, as `line` does. Both get endings such as `:nth-of-type(2)`
 * appended below, and in a comma list such an ending would bind to the last selector alone.
 */
const row = '.print-info .el-row'
const line = '.print-info .xqtabjeizhang > div'
/**
 * Matches the text of an inline style attribute as it is written, so "font-size:15px" and
 * "font-size: 15px" have to be asked for separately. The end of `within` matters: '.jdz_xf ' with
 * its space finds elements inside, while '.jdz_xf table td' without one tests the cell itself.
 * With '' it tests every element.
 */
const styled = (within: string, ...texts: string[]) => texts.map(text => `${within}[style*="${text}"]`).join(', ')

/**
 * Like the other fragments here, it ends without a semicolon: the rules join fragments with "; ",
 * and a second one would leave an empty declaration when they are split again.
 */
const fullWidth = 'width: 100%; max-width: 100%'
const small = 'font-size: 12px; line-height: 1.25'
const spread = `display: flex; align-items: center; justify-content: space-between; ${fullWidth}`
/**
 * The 10px keep figures off the right edge. In the third column of a grid row the cell carries
 * them and a div or p inside is set back to 0, so the gap counts once.
 */
const amount = 'text-align: right; padding-right: 10px'

/**
 * Order matters. Forced declarations are all important, so the more specific selector wins, and
 * between equals the later one. In a row of three cells the second and third take 32% and 24%,
 * which leaves 44% for the first. In a `line` of only two, the `:last-child` rule is more specific
 * and frees the second from its 32%.
 */
const rules: Rule[] = [
  ['@page', '', 'size: auto; margin: 0'],
  ['html', 'font-size: 12px'],
  [
    'html, body',
    `margin: 0; padding: 0 16px 8px 0; background: #fff; color: #000; ${fullWidth}; height: auto; overflow: visible; text-align: left; font-family: "Microsoft YaHei", "PingFang SC", SimHei, sans-serif; ${small}`
  ],
  ['*', '', 'box-sizing: border-box'],
  ['p', '', 'margin: 0'],
  ['table', '', 'width: 100%; border-collapse: collapse'],
  ['img', '', 'max-width: 100%'],
  [
    '.print-info, .print-info div, .print-info p, .print-info span, .print-info .el-col, .print-info .grid-content',
    `${small}; color: #000`
  ],
  [`.print-info, ${styled('', 'width:250px', 'width:280px')}`, `${fullWidth}; margin: 0; padding: 0; text-align: left`],
  ['.flexcs, .dashed, .dasheds, .jianjieflex, .jianjieflextab, .logstab', fullWidth],
  ['.jzd_title, .jzd_title p', 'text-align: center; margin: 0'],
  ['.jzd_title .name', 'font-size: 15px; font-weight: 700; line-height: 1.3'],
  ['.jzd_title .fenge', 'font-size: 12px'],
  ['.jdz_xf', 'padding: 2px 0; margin: 0'],
  ['.print-info .jdz_xf br', 'display: none'],
  ['.jianjieflex', `${spread}; color: #000`],
  ['.jianjieflex > div, .jianjieflex .grid-content', `${small}; margin-right: 0`],
  ['.jianjieflex > div:last-child', `${amount}; margin-right: 0; min-width: 0`],
  ['.jianjieflextab', `${spread}; color: #000`],
  ['.jianjieflextab > div', `${small}; margin-right: 0`],
  ['.jianjieflextab > div:last-child', `${amount}; margin-right: 0; white-space: nowrap`],
  [
    styled(
      '.jdz_xf ',
      'font-size:15px',
      'font-size: 15px',
      'font-size:20px',
      'font-size: 20px',
      'font-size: 0.5rem',
      'font-size:0.5rem'
    ),
    small
  ],
  ['.jdz_xf table', 'width: 100%; table-layout: fixed; font-size: 12px'],
  ['.jdz_xf table td', `${small}; padding: 1px 2px 1px 0; vertical-align: top; word-break: break-all`],
  ['.jdz_xf table td:last-child', `${amount}; white-space: nowrap`],
  [styled('.jdz_xf table td', 'font-size:20px', 'font-size: 20px'), 'font-size: 12px; font-weight: 700; width: auto'],
  [styled('.jdz_xf ', 'padding: 1.25rem', 'padding:1.25rem'), 'padding: 4px 0'],
  ['.jdz_xf h2', 'font-size: 13px; margin: 4px 0 2px; line-height: 1.3'],
  ['.jdz_xf .grid-content', 'margin-right: 0; min-height: unset; font-size: 12px'],
  ['.dasheds', `${fullWidth}; border-bottom: 1px dashed #000; margin: 2px 0`],
  ['.jeizhangdanxqflex', `display: flex; align-items: center; justify-content: flex-start; ${fullWidth}; gap: 0`],
  ['.jeizhangdanxqflex > div:first-child', 'flex: 0 0 auto; white-space: nowrap; text-align: left'],
  [
    '.jeizhangdanxqflex > div:last-child, .jeizhangdanxqflex > div.right',
    'flex: 1 1 auto; min-width: 0; text-align: left; white-space: nowrap'
  ],
  [
    '.jzd-billcode',
    'flex: 1 1 auto; min-width: 0; white-space: normal; word-break: break-all; overflow-wrap: anywhere; font-size: 11px; line-height: 1.25; text-align: left'
  ],
  ['.flexcs', spread],
  ['.flexcs > div:first-child', 'flex: 0 0 auto; white-space: nowrap'],
  ['.flexcs > div:last-child', 'flex: 1 1 auto; min-width: 0; text-align: right; white-space: nowrap'],
  [
    `.xqtabjeizhang, ${row}`,
    `display: flex; align-items: center; justify-content: flex-start; margin-left: 0; margin-right: 0; ${fullWidth}`
  ],
  ['.el-col', 'padding-left: 0; padding-right: 0; float: none'],
  [
    `${row} .el-col:nth-of-type(1), ${line}:nth-of-type(1)`,
    'flex: 1 1 auto; width: auto; min-width: 0; text-align: left; padding-right: 2px'
  ],
  [
    `${row} .el-col:nth-of-type(2), ${line}:nth-of-type(2)`,
    'flex: 0 0 32%; width: 32%; max-width: 32%; text-align: center; white-space: nowrap'
  ],
  [
    `${row} .el-col:nth-of-type(3), ${line}:nth-of-type(3)`,
    `flex: 0 0 24%; width: 24%; max-width: 24%; ${amount}; margin-right: 0; white-space: nowrap; box-sizing: border-box`
  ],
  [
    `.print-info .el-col:nth-of-type(2) div, .print-info .el-col:nth-of-type(2) p, ${line}:nth-of-type(2)`,
    'text-align: center; margin: 0; width: 100%'
  ],
  [
    `.print-info .el-col:nth-of-type(3) div, .print-info .el-col:nth-of-type(3) p, ${line}:nth-of-type(3)`,
    'padding-right: 0; margin-right: 0; text-align: right'
  ],
  [styled('.print-info ', 'margin-right'), 'margin-right: 0'],
  [styled('.print-info ', 'text-align: right', 'text-align:right'), 'padding-right: 10px'],
  [`${line}:nth-of-type(2):last-child`, `flex: 0 0 auto; width: auto; max-width: none; ${amount}`],
  ['.print-info .grid-content', 'margin-right: 0; min-height: unset'],
  [
    styled('.print-info ', 'font-size: 26px', 'font-size:26px'),
    'font-size: 18px; line-height: 1.2; white-space: nowrap'
  ],
  ['.dashedsxq, .dashed, .dasheds', 'width: 100%', 'border-top: 1px dashed #000; height: 0; margin: 2px 0'],
  ['.el-divider', 'margin: 4px 0']
]

/**
 * Keeps the order of `rules`, one CSS rule to a text line. The dashed rule becomes "{ width: 100%
 * !important; border-top: 1px dashed #000; height: 0; margin: 2px 0 }".
 */
export const receiptStyle = rules
  .map(([selectors, forced, plain]) => {
    // `!important` counts for a single declaration, so each needs its own. The split relies on
    // exactly "; " between them: without the space, two would stay together and only the second
    // would be forced. An empty text is caught first, since splitting it gives one empty piece and
    // so a stray " !important".
    const declarations = forced ? forced.split('; ').map(declaration => `${declaration} !important`) : []
    // The plain part goes in whole, as its own semicolons already separate it. When it is missing
    // nothing is added, so no separator is left dangling.
    return `${selectors} { ${[...declarations, ...(plain ? [plain] : [])].join('; ')} }`
  })
  .join('\n')
