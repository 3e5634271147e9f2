/*
 * Checks that queries and fragments are cut from single texts and from the parts of an event that
 * can carry them.
 */
import { scrubDescription, scrubEvent, scrubUrl } from './scrub'

test.each([
  ['/a/b?x=1#top', '/a/b'],
  ['/a#top\nline', '/a'],
  ['/a/b', '/a/b'],
  [7, 7],
])('scrubUrl(%j) is %j', (url, scrubbed) => {
  expect(scrubUrl<string | number>(url)).toBe(scrubbed)
})

// Only the run up to the next space goes, so the status 200 survives; `scrubUrl` would cut it too.
test('descriptions keep what follows a query', () => {
  expect(scrubDescription('GET /activities?lat=55.7&lng=37.6 200')).toBe('GET /activities 200')
})

test('no part of an event keeps a query', () => {
  const event = {
    request: { url: '/me?code=1', query_string: 'code=1' },
    extra: { path: '/me?code=1', 'http.query': 'code=1' },
    transaction: 'GET /me?code=1',
    breadcrumbs: [{ message: 'GET /me?code=1', data: { 'http.url': '/me?code=1', 'http.fragment': 'code=1' } }],
    spans: [{ description: 'GET /me?code=1', data: { to: '/me?code=1' } }],
    contexts: { trace: { data: { from: '/me?code=1' } } },
  }
  // The same object comes back, changed in place, so the checks below read the original event.
  expect(scrubEvent(event)).toBe(event)
  expect(JSON.stringify(event)).not.toContain('code=1')
  // Addresses are shortened, not removed.
  expect(event.breadcrumbs[0]!.data['http.url']).toBe('/me')
})

test('an event without these parts passes untouched', () => {
  expect(scrubEvent({ message: 'x' })).toEqual({ message: 'x' })
  expect(scrubEvent(undefined)).toBeUndefined()
})
