import type { EChartsType } from 'echarts/core'

/** Red, green and blue of "#abc", "#aabbcc" and "rgb(1, 2, 3)"; nothing for any other text. */
function channels(colour: string): number[] | undefined {
  const text = colour.trim().toLowerCase()
  const hex = /^#([0-9a-f]{3}|[0-9a-f]{6})$/.exec(text)?.[1]
  if (hex) {
    const digits = hex.length === 3 ? hex.replace(/./g, '$&$&') : hex
    return [0, 2, 4].map(at => Number.parseInt(digits.slice(at, at + 2), 16))
  }
  return /^rgba?\(\s*(\d+)[\s,]+(\d+)[\s,]+(\d+)/.exec(text)?.slice(1).map(Number)
}

/** The colour of a text on this one. */
export function contrastOn(colour: unknown) {
  const [red = 0, green = 0, blue = 0] = channels(String(colour)) ?? []
  return (0.299 * red + 0.587 * green + 0.114 * blue) / 255 > 0.62 ? '#1c1410' : '#ffffff'
}

interface Labelled {
  label?: { position?: string; color?: string }
  emphasis?: { label?: object }
}
interface Series extends Labelled {
  type?: string
  data?: unknown[]
}

const inColour = ({ label, emphasis, ...rest }: Labelled, color: string) => ({
  ...rest,
  label: { ...label, color },
  emphasis: { ...emphasis, label: { ...emphasis?.label, color } }
})

/** Gives the labels inside the slices of a drawn pie the colour that can be read there. */
export function contrastPieLabels(chart: EChartsType | undefined) {
  if (!chart) return
  const { series = [] } = chart.getOption() as { series?: Series[] }
  const recoloured = series.map(({ type, label, data = [] }, seriesIndex) => {
    if (type !== 'pie' || label?.position !== 'inside') return {}
    const slices = data.map((slice, dataIndexInside) => {
      const own = typeof slice === 'object' ? (slice as Labelled) : ({ value: slice } as Labelled)
      return inColour(own, contrastOn(chart.getVisual({ seriesIndex, dataIndexInside }, 'color')))
    })
    return { ...inColour({}, '#ffffff'), data: slices }
  })
  if (recoloured.some(each => 'data' in each)) chart.setOption({ series: recoloured })
}
