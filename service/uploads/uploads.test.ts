/*
 * Exercises uploading, opening and signing files through the whole service. `upload` posts raw
 * bytes as one person, and `open` fetches an address with or without a session, so the tests can
 * compare a stranger, a signed-in person and a signed link. The clock is moved by hand to let a
 * link expire.
 */
import { HOUR_MS } from '@/lib/durations'

import { useService } from '../testing'

const service = useService()
const PICTURE = Buffer.from('any bytes')

async function upload(kind: string, type: string, payload = PICTURE) {
  const headers = {
    authorization: `Bearer ${service.tokenFor('masha')}`,
    'content-type': type,
    host: 'phone.local:4300',
  }
  const answer = await service.service.inject({ method: 'POST', url: `/uploads/direct?kind=${kind}`, headers, payload })
  return { status: answer.statusCode, url: answer.json<{ publicUrl?: string }>().publicUrl ?? '' }
}

const open = (url: string, who?: string) =>
  service.service.inject({ url, headers: who ? { authorization: `Bearer ${service.tokenFor(who)}` } : {} })

test('keeps a picture under the address that the phone uses, and opens it by a link for an hour', async () => {
  const { url } = await upload('avatar', 'image/jpeg')
  expect(url).toMatch(/^http:\/\/phone\.local:4300\/uploads\/[\w-]+\.jpg$/)
  expect((await open(url)).statusCode).toBe(401)
  expect((await open(url, 'lev')).rawPayload).toEqual(PICTURE)

  const signed = await service.act<{ url: string }>('lev', `GET /uploads/sign?url=${encodeURIComponent(url)}&w=96`)
  expect((await open(signed.url)).statusCode).toBe(200)
  // The extra digit puts the end far in the future, so only the signature can refuse it.
  expect((await open(signed.url.replace('until=', 'until=9'))).statusCode).toBe(401)
  // Exactly the life of the link, which checks that its last moment is already too late.
  service.moveClock(HOUR_MS)
  expect((await open(signed.url)).statusCode).toBe(401)
})

// JSON must arrive as a file, not be parsed; an unknown kind fails the query schema.
test.each([
  ['avatar', 'text/html', 415],
  ['message', 'image/svg+xml', 415],
  ['document', 'application/json', 200],
  ['other', 'image/png', 400],
])('takes a %s of type %s: %i', async (kind, type, status) => {
  expect((await upload(kind, type)).status).toBe(status)
})

test('refuses more than 25 MB, and never shows a document as a page', async () => {
  // One byte over the limit.
  expect((await upload('document', 'application/pdf', Buffer.alloc(25 * 1024 * 1024 + 1))).status).toBe(413)
  const { url } = await upload('document', 'text/html')
  expect((await open(url, 'masha')).headers).toMatchObject({
    'content-disposition': 'attachment',
    'content-security-policy': expect.stringContaining('sandbox'),
    'x-content-type-options': 'nosniff',
  })
})
