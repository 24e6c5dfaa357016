/**
 * A name or a remark for the tagged text of a cloud printer: without layout tags, line feeds and the other signs that
 * printers obey, so that it changes nothing around it.
 */
export const plainForTicket = (text: unknown) =>
  String(text ?? '')
    .replace(/<\/?[a-z][^<>]*>/gi, '')
    // what is left of a half or a nested tag must not become one
    .replaceAll('<', '＜')
    .replaceAll('>', '＞')
    .replace(/[\p{Cc}\u2028\u2029]+/gu, ' ')

/** The rule of a ticket. */
export const ticketRule = '-'.repeat(32)
