/** From a press in the feed to the screen that it opens for the first time. */
import { openApp } from '@/e2e/browser'

import { slowDown, timeAfterPress } from './page'

async function openingMs(buttonName: RegExp, selector: string, text?: string): Promise<number> {
  const { page, close } = await openApp({ as: 'masha', path: '/feed' })
  await page.getByText('Кофе и кроссворды').first().waitFor()
  await page.waitForLoadState('networkidle')
  await slowDown(page)
  const ms = await timeAfterPress(page.getByRole('button', { name: buttonName }).first(), selector, text)
  await close()
  return ms
}

export const activityMs = () => openingMs(/^Кофе и кроссворды/, '[role="heading"]', 'Кофе и кроссворды')

export const phraseMs = () => openingMs(/^Создать встречу$/, '[data-testid="phrase-title"]')
