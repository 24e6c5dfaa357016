/** What was sent as form data. Uploads reach their answer as they came, and begin with their boundary. */
export function formIn(sent: FormData): Promise<FormData> {
  const body = sent as unknown as Buffer
  const boundary = body.subarray(2, body.indexOf('\r\n')).toString()
  const headers = { 'Content-Type': `multipart/form-data; boundary=${boundary}` }
  return new Response(new Uint8Array(body), { headers }).formData()
}

/** A picture that was sent, as a source for the page; nothing when it is none, or above 2 MB. */
export async function pictureIn(form: FormData): Promise<string | undefined> {
  const file = form.get('file')
  if (!(file instanceof Blob) || !/^image\/(jpeg|png)$/.test(file.type) || file.size > 2_097_152) return undefined
  return `data:${file.type};base64,${Buffer.from(await file.arrayBuffer()).toString('base64')}`
}
