/** Whether a file can be shown as a picture; its name alone makes it none. */
export async function isPicture(file: Blob) {
  const picture = await createImageBitmap(file).catch(() => undefined)
  // a large one would fill the memory until the next clean-up
  picture?.close()
  return !!picture
}
