/**
 * A name or a remark for the tagged text of a cloud printer: without layout tags and line feeds, so that it cannot
 * change the layout around it.
 */
export const plainForTicket = (text: unknown) =>
  String(text ?? '')
    .replace(/<\/?[a-z][^<>]*>/gi, '')
    // what is left of a half or a nested tag must not become one
    .replaceAll('<', '＜')
    .replaceAll('>', '＞')
    .replace(/[\r\n\u2028\u2029]+/g, ' ')

/** The rule of a ticket. */
export const ticketRule = '-'.repeat(32)
