/** Prints one block of the page through the print dialog. Only its own style attributes go with it. */
export async function printBlock(block: HTMLElement) {
  const frame = document.createElement('iframe')
  frame.style.cssText = 'position: fixed; width: 0; height: 0; border: 0'
  document.body.append(frame)
  const page = frame.contentWindow!
  const copy = page.document.importNode(block, true)
  page.document.body.append(copy)
  // a picture that can't be had keeps nothing from the paper
  await Promise.allSettled([...copy.querySelectorAll('img')].map(picture => picture.decode()))
  // the dialog still needs the frame when it tells that it is done
  page.addEventListener('afterprint', () => setTimeout(() => frame.remove()))
  page.print()
}
