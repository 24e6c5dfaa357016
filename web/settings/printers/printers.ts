import type { PrintPosition } from '../../../contract'

/** A shop without any print position begins with this one. */
export const noPosition: PrintPosition = { Id: '', name: '', printname: '', sn: '', enable: true }

/** What is set here: how slips are printed, and each position's printer. */
export interface TypedPrinters {
  Isjingmo: '0' | '1'
  /** By the position's `Id`. */
  printers: Record<string, Pick<PrintPosition, 'printname' | 'sn'>>
}

export const printersTyped = (positions: readonly PrintPosition[], mode: string): TypedPrinters => ({
  // whatever is not silent is the page's own dialog
  Isjingmo: mode === '0' ? '0' : '1',
  printers: Object.fromEntries(
    positions.map(({ Id, printname, sn }) => [Id, { printname: printname ?? '', sn: sn ?? '' }])
  )
})

/** The positions whose printer was changed. */
export const changedPositions = ({ printers }: TypedPrinters, positions: readonly PrintPosition[]): PrintPosition[] =>
  positions
    .map(position => ({ ...position, ...printers[position.Id] }))
    .filter(({ printname, sn }, index) => {
      const stored = positions[index]!
      return printname !== (stored.printname ?? '') || sn !== (stored.sn ?? '')
    })

/** A position on a cloud printer; everything else prints on a computer's own. */
export const isCloud = (printer?: Pick<PrintPosition, 'printname' | 'sn'>) => !!printer?.printname && !!printer.sn
