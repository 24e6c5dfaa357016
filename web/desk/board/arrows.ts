/** The arrow keys go from card to card as they lie on the screen. */
export function goByArrow(event: KeyboardEvent) {
  const cards = [...(event.currentTarget as Element).querySelectorAll<HTMLElement>('.room-card')]
  const at = cards.indexOf(event.target as HTMLElement)
  const next = at < 0 ? undefined : cardAfter(event.key, cards, at)
  if (!next) return
  event.preventDefault()
  next.focus()
}

function cardAfter(key: string, cards: HTMLElement[], at: number) {
  if (key === 'ArrowLeft') return cards[at - 1]
  if (key === 'ArrowRight') return cards[at + 1]
  if (key === 'ArrowUp') return inNextRow(cards[at]!, cards.slice(0, at).reverse())
  if (key === 'ArrowDown') return inNextRow(cards[at]!, cards.slice(at + 1))
}

/** The next row may belong to another category and be shorter: the card that stands closest. */
function inNextRow(here: HTMLElement, others: HTMLElement[]) {
  const row = others.find(card => card.offsetTop !== here.offsetTop)?.offsetTop
  const aside = (card: HTMLElement) => Math.abs(card.offsetLeft - here.offsetLeft)
  return others.filter(card => card.offsetTop === row).sort((a, b) => aside(a) - aside(b))[0]
}
