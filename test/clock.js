/**
 * Tests begin at one moment, whenever they are run: the sample world and the screens change with the hour, the weekday
 * and the year. Another one can be tried: TESTS_AT=2026-12-31T23:30+03:00 npm run test:unit
 */
const TESTS_AT = Date.parse(process.env.TESTS_AT ?? '2026-06-13T13:00+03:00')

/**
 * Sets the date ahead or back; it goes on running. Uses nothing outside itself, so that a page can run it too.
 * @param {number} byMs
 */
function shiftClock(byMs) {
  const { now } = Date
  Date.now = () => now() + byMs
  globalThis.Date = new Proxy(Date, {
    construct(date, values, kind) {
      return Reflect.construct(date, values.length > 0 ? values : [now() + byMs], kind)
    },
  })
}

module.exports = { shiftClock, TESTS_AT }
