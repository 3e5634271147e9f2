import { openApp } from '@/e2e/browser'

import { slowDown } from './page'

/** The time from the press on «Создать встречу» to the phrase. */
export async function phraseMs(): Promise<number> {
  const { page, close } = await openApp({ as: 'masha', path: '/feed' })
  await page.getByText('Кофе и кроссворды').first().waitFor()
  await slowDown(page)
  const pressedAt = performance.now()
  await page.getByRole('button', { name: 'Создать встречу' }).click()
  await page.getByTestId('phrase-title').waitFor()
  const ms = performance.now() - pressedAt
  await close()
  return ms
}
