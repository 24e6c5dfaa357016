/**
 * Builds the look that `charts.ts` registers with ECharts as `darkTheme`; a chart takes it on when
 * it is created with that name. What a chart's own option sets goes before the theme: the builders
 * in `chartKinds.ts` bring `color: skin.series`, so this list reaches only charts that name no
 * colours. The constants below are shared between many entries, so one change moves them all.
 */
const series = ['#4992ff', '#7cffb2', '#fddd60', '#ff6e76', '#58d9f9', '#05c091', '#ff8a45', '#8d48e3', '#dd79ff']
const text = '#e6d3b8'
const plain = { color: text }

/**
 * One object serves all four kinds of axis; the category axis spreads it and hides its split lines
 * in a copy, so the others keep theirs. The colours of `axisLine` and `splitLine` are repeated in
 * `chartSkin` for dark charts and have to change together.
 */
const axis = {
  axisLine: { lineStyle: { color: 'rgba(230,211,184,0.45)' } },
  axisLabel: plain,
  splitLine: { lineStyle: { color: 'rgba(230,211,184,0.16)' } },
  splitArea: { areaStyle: { color: ['rgba(230,211,184,0.03)', 'rgba(230,211,184,0.07)'] } },
  minorSplitLine: { lineStyle: { color: '#20203B' } }
}

/** The charts of the dark skins. */
export const darkTheme = {
  darkMode: true,
  color: series,
  backgroundColor: 'transparent',
  textStyle: plain,
  title: { textStyle: { color: '#EEF1FA' }, subtextStyle: { color: '#B9B8CE' } },
  legend: { textStyle: plain },
  toolbox: { iconStyle: { borderColor: text } },
  visualMap: { textStyle: plain },
  axisPointer: {
    lineStyle: { color: '#817f91' },
    crossStyle: { color: '#817f91' },
    label: { color: '#fff' }
  },
  dataZoom: {
    borderColor: '#71708A',
    textStyle: plain,
    brushStyle: { color: 'rgba(135,163,206,0.3)' },
    handleStyle: { color: '#353450', borderColor: '#C5CBE3' },
    moveHandleStyle: { color: '#B0B6C3', opacity: 0.3 },
    fillerColor: 'rgba(135,163,206,0.2)',
    emphasis: {
      handleStyle: { borderColor: '#91B7F2', color: '#4D587D' },
      moveHandleStyle: { color: '#636D9A', opacity: 0.7 }
    },
    dataBackground: { lineStyle: { color: '#71708A', width: 1 }, areaStyle: { color: '#71708A' } },
    selectedDataBackground: { lineStyle: { color: '#87A3CE' }, areaStyle: { color: '#87A3CE' } }
  },
  timeline: { lineStyle: plain, label: plain, controlStyle: { color: text, borderColor: text } },
  calendar: {
    itemStyle: { color: 'transparent' },
    dayLabel: plain,
    monthLabel: plain,
    yearLabel: plain
  },
  timeAxis: axis,
  logAxis: axis,
  valueAxis: axis,
  categoryAxis: { ...axis, splitLine: { ...axis.splitLine, show: false } },
  line: { symbol: 'circle' },
  graph: { color: series },
  gauge: { title: plain },
  candlestick: {
    itemStyle: { color: '#FD1050', color0: '#0CF49B', borderColor: '#FD1050', borderColor0: '#0CF49B' }
  }
}
