/** What a playing post costs a slow processor, and how much of the page its reports touch. */
import { openApp } from '@/e2e/browser'

import { slowDown } from './page'

const SECONDS = 5
const TITLE = 'Винил снова обогнал компакт-диски'

export async function reportNews(): Promise<void> {
  const { page, close } = await openApp({ as: 'masha', path: '/feed' })
  await page.getByRole('tab', { name: 'Новости' }).click()
  await page.getByRole('button', { name: `Прослушать: ${TITLE}` }).click()
  await page.getByText(/^0:02 из/).waitFor()

  const session = await slowDown(page)
  await session.send('Performance.enable')
  const scriptMs = async () => {
    const { metrics } = await session.send('Performance.getMetrics')
    return metrics.find(({ name }) => name === 'ScriptDuration')!.value * 1000
  }
  const changes = await page.evaluateHandle(expected => {
    const counted = { inside: 0, outside: 0 }
    new MutationObserver(records => {
      for (const { target } of records) {
        const element = target instanceof Element ? target : target.parentElement
        counted[element?.closest(expected) ? 'inside' : 'outside'] += 1
      }
    }).observe(document.body, { subtree: true, childList: true, attributes: true, characterData: true })
    return counted
  }, `[data-testid="news-mini-player"], [aria-label="${TITLE}"]`)

  const before = await scriptMs()
  await page.waitForTimeout(SECONDS * 1000)
  const perSecond = ((await scriptMs()) - before) / SECONDS
  const { inside, outside } = await changes.jsonValue()
  console.log(`${perSecond.toFixed(0)} ms of script a second while a post plays`)
  console.log(`${outside} changes beside the mini player and the post’s card, ${inside} in them`)
  await close()
}
