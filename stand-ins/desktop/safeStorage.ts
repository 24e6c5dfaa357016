/*
 * Encrypts text with AES-256-GCM under a key file that is created on first use; both directions
 * read that same file, so losing it makes earlier results unreadable.
 */
import { createCipheriv, createDecipheriv, randomBytes } from 'node:crypto'
import { existsSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { app } from './app'

/** Takes the place of the key that the system keeps for each of its users. */
function key() {
  const file = join(app.getPath('userData'), 'secret-storage.key')
  if (!existsSync(file)) writeFileSync(file, randomBytes(32), { mode: 0o600 })
  return readFileSync(file)
}

export const safeStorage = {
  async encryptStringAsync(text: string) {
    // GCM must not use a nonce twice under one key, so each call draws its own.
    const start = randomBytes(12)
    const cipher = createCipheriv('aes-256-gcm', key(), start)
    const sealed = Buffer.concat([cipher.update(text, 'utf8'), cipher.final()])
    // Decryption cuts at these offsets: nonce 0 to 12, tag 12 to 28, then the text; "abc" gives 31
    // bytes.
    return Buffer.concat([start, cipher.getAuthTag(), sealed])
  },
  async decryptStringAsync(sealed: Buffer) {
    const cipher = createDecipheriv('aes-256-gcm', key(), sealed.subarray(0, 12))
    cipher.setAuthTag(sealed.subarray(12, 28))
    // final() throws when the tag doesn't match, so altered data or another key rejects.
    const result = cipher.update(sealed.subarray(28), undefined, 'utf8') + cipher.final('utf8')
    return { result, shouldReEncrypt: false }
  }
}
