import type { Page } from '@playwright/test'
import type { Bridge, LocalPrintRequest } from '../contract/bridge'

interface Paper {
  printname: string
  text: string
}

/** A shell whose printers take everything. Gives what comes out of them. */
export async function withPrinters(page: Page, ...names: string[]) {
  // Returned while still empty and filled as papers arrive, so callers have to poll it.
  const papers: Paper[] = []
  await page.exposeFunction('takePaper', (paper: Paper) => void papers.push(paper))
  await page.addInitScript(names => {
    const desk = window as unknown as { qlIpc: Bridge; takePaper: (paper: Paper) => void }
    desk.qlIpc = {
      async invoke(channel, payload) {
        if (channel.endsWith('.getPrinterList')) return names.map(name => ({ name, displayName: name, sn: '' }))
        if (!/\.PrinterModel\d?$/.test(channel)) return
        const { html, printname } = payload as LocalPrintRequest
        const paper = new DOMParser().parseFromString(html, 'text/html').body
        paper.querySelectorAll('style').forEach(style => style.remove())
        desk.takePaper({ printname, text: paper.textContent })
        return { success: true }
      }
    }
  }, names)
  return papers
}
