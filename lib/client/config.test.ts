/**
 * Loads the config afresh for each set of build values and compares the three addresses that come
 * out. The constants are computed once, when the module runs, so `jest.isolateModules` has to give
 * each row a registry of its own, with the mock registered before `require`.
 */
const configOf = (buildValues: Record<string, string>) => {
  let config: typeof import('./config')
  jest.isolateModules(() => {
    jest.doMock('../device/app/buildValues', () => ({ buildValues, DEFAULT_SERVICE_URL: 'http://here' }))
    config = require('./config')
  })
  return config!
}

test.each([
  ['nothing', {}, ['http://here', 'ws://here', 'http://here']],
  // Shared links must not lead to the phone itself.
  ['a service', { apiBaseUrl: 'https://a.ru/' }, ['https://a.ru', 'wss://a.ru', 'https://a.ru']],
  [
    'pages of their own',
    { apiBaseUrl: 'https://api.a.ru', webBaseUrl: 'https://a.ru/' },
    ['https://api.a.ru', 'wss://api.a.ru', 'https://a.ru'],
  ],
])('a build that names %s', (_name, buildValues, urls) => {
  const { API_BASE_URL, WS_BASE_URL, WEB_BASE_URL } = configOf(buildValues)
  expect([API_BASE_URL, WS_BASE_URL, WEB_BASE_URL]).toEqual(urls)
})
