/*
 * Lines of goods that travel as one text: the fields of a line joined by one mark, the lines by another. Nothing is
 * escaped, so a mark inside a text becomes a blank before it is joined.
 */

type Cell = string | number | null | undefined

const plain = (cell: Cell) => (typeof cell === 'string' ? cell.replace(/[,|]/g, ' ') : String(cell ?? ''))
const joined = (rows: Cell[][], between: string, behind: string) =>
  rows.map(row => row.map(plain).join(between)).join(behind)
const parted = (text: string, between: string, behind: string) =>
  text ? text.split(behind).map(row => row.split(between)) : []

/** What a package holds, or what may be ordered with goods. */
interface PackageLine {
  Id: number
  /** Barcode. */
  GoodsID: string
  GoodsName: string
  Price: number
  /** In one package, or for one unit of the goods. */
  quantity: number | string
  StockNum: number
}

const packageRow = ({ Id, GoodsID, GoodsName, Price, quantity, StockNum }: PackageLine, isSide: 0 | 1) => [
  Id,
  GoodsID,
  GoodsName,
  Price,
  quantity,
  StockNum,
  isSide
]

/** The components first, then what may be ordered with the goods. */
export const writePackage = (components: readonly PackageLine[], sides: readonly PackageLine[]) =>
  joined([...components.map(line => packageRow(line, 0)), ...sides.map(line => packageRow(line, 1))], '|', ',')

export function readPackage(text: string) {
  const lines = parted(text, '|', ',').map(([Id, GoodsID = '', GoodsName = '', Price, quantity, StockNum, flag]) => ({
    line: {
      Id: Number(Id),
      GoodsID,
      GoodsName,
      Price: Number(Price),
      quantity: Number(quantity),
      StockNum: Number(StockNum)
    },
    isSide: flag === '1'
  }))
  return {
    components: lines.filter(({ isSide }) => !isSide).map(({ line }) => line),
    sides: lines.filter(({ isSide }) => isSide).map(({ line }) => line)
  }
}

/** Goods on a bill of the stock. */
interface StockInRow {
  /** Of the goods. */
  Id: number
  /** Barcode. */
  GoodsID: string
  GoodsName: string
  quantity: number | string
  /** What one unit costs the shop. */
  XPrice: number | string
  ClassName?: string
}
export interface StockOutRow extends StockInRow {
  /** What a customer pays for one. */
  Price?: number | string
}

/** The lines of a stock-in bill. The amount is not rounded. */
export const writeStockIn = (rows: readonly StockInRow[]) =>
  joined(
    rows.map(({ Id, GoodsID, GoodsName, quantity, XPrice, ClassName }) => [
      Id,
      GoodsID,
      GoodsName,
      quantity,
      XPrice,
      Number(quantity) * Number(XPrice),
      ClassName
    ]),
    ',',
    '|'
  )

export const readStockIn = (text: string) =>
  parted(text, ',', '|').map(([Id, GoodsID = '', GoodsName = '', quantity, XPrice, , ClassName = '']) => ({
    Id: Number(Id),
    GoodsID,
    GoodsName,
    quantity: Number(quantity),
    XPrice: Number(XPrice),
    ClassName
  }))

/**
 * The lines of a stock-out or transfer bill: each begins with an empty field, and the price stands before the number. Short
 * ones tell neither what customers pay nor the class.
 */
export const writeStockOut = (rows: readonly StockOutRow[], isShort?: boolean) =>
  joined(
    rows.map(({ Id, GoodsID, GoodsName, XPrice, quantity, Price, ClassName }) => [
      '',
      Id,
      GoodsID,
      GoodsName,
      XPrice,
      quantity,
      ...(isShort ? [] : [Price, ClassName])
    ]),
    ',',
    '|'
  )

export const readStockOut = (text: string) =>
  parted(text, ',', '|').map(([, Id, GoodsID = '', GoodsName = '', XPrice, quantity, Price, ClassName = '']) => ({
    Id: Number(Id),
    GoodsID,
    GoodsName,
    quantity: Number(quantity),
    XPrice: Number(XPrice),
    Price: Number(Price),
    ClassName
  }))
