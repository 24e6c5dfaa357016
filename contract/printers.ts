import type { Envelope } from './base'

/** A place of the shop where slips come out; goods name the places that print their tickets. */
export interface PrintPosition {
  /** 1: the checkout desk. */
  Id: number | ''
  name: string
  /** The device name that the computer knows, or the name of a cloud printer; empty for none. */
  printname: string
  /** Serial number of a cloud printer; empty for one of this computer. */
  sn: string
  enable: boolean
}

export interface CloudPrinterDevice {
  name: string
  sn: string
}

/** Which printer of the shop serves which goods. */
export interface TicketPrinterRow {
  Id: number
  /** The shop's own name for the printer. */
  name: string
  /** The device name that the computer knows. */
  printname: string
  /** A cloud printer's serial number; empty, null or the text "null" when it is none. */
  sn: string | null
}

export interface PrintersEndpoints {
  'Printer/getPrinterList': { ask: void; answer: Envelope<PrintPosition[]> }
  'Printer/UpPrinter': { ask: PrintPosition; answer: Envelope<null> }
  'Printer/GetPrinterCloudDevice': { ask: void; answer: Envelope<CloudPrinterDevice[]> }
  /** `failMsg` tells which were not accepted. */
  'Printer/addPrinters': { ask: { items: CloudPrinterDevice[] }; answer: Envelope<{ data: { failMsg: string[] } }> }
  'Printer/delPrinters': { ask: { snlist: string[] }; answer: Envelope<null> }
  /** "0": slips go silently to their printer; "1": through the page's own print dialog. */
  'Setting/Up_Jingmo': { ask: { Isjingmo: '0' | '1' }; answer: Envelope<null> }

  'Printer/getPrintGoods': { ask: { goodids: string }; answer: Envelope<TicketPrinterRow[]> }
  /** A text with layout tags for a cloud printer. */
  'Printer/print': { ask: { sn: string; content: string }; answer: Envelope<null> }
  'Printer/GetPrinterStatic': {
    ask: Record<string, never>
    answer: Envelope<{ printname?: string; sn?: string | null }>
  }
}
