/** Sets a cookie; without a number of days it ends with the browser's session. */
export function writeCookie(name: string, value: string, days?: number) {
  const expires = days === undefined ? '' : `; expires=${new Date(Date.now() + days * 86_400_000).toUTCString()}`
  document.cookie = `${name}=${encodeURIComponent(value)}${expires}; path=/; SameSite=Lax`
}

/** The value of a cookie; empty when there is none. */
export function readCookie(name: string) {
  const text = document.cookie
    .split('; ')
    .find(pair => pair.startsWith(`${name}=`))
    ?.slice(name.length + 1)
  try {
    return decodeURIComponent(text ?? '')
  } catch {
    return text ?? ''
  }
}
