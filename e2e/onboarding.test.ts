/*
 * Leads two newcomers through the first steps, one who wants to gather people and one who looks
 * for a meeting, and checks how the script is delivered. Both sign up first and part at the choice
 * of what they came for. The first then meets the hints on the screens they belong to, and the
 * second goes through location and interests to a first meeting. The second test also looks at
 * what the steps leave in storage and in the browser's history.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'
import type { Page } from 'playwright-core'

import { meetingId } from '@/service/activities/sample/meetings'

import { useBrowser } from './browser'
import { storedOn } from './support/device'
import { signUp } from './support/session'
import { openTab, see, seeHeading } from './support/steps'

const openApp = useBrowser()

const goOn = (page: Page): Promise<void> => page.getByRole('button', { name: 'Дальше' }).click()

test('a newcomer who gathers people is at their first meeting after two steps, and gets the tour later', async () => {
  const app = await openApp()
  const { page, service, origin } = app
  await signUp(app, 'novichok@example.com', 'Женя')
  await goOn(page)
  await page.getByText('Хочу собрать встречу').click()
  await seeHeading(page, 'Новая встреча')
  await page.getByRole('button', { name: 'Назад' }).click()
  // Back from the form leads to the feed, not to the steps again: for this newcomer they are over.
  await page.waitForURL('**/feed')
  await openTab(page, 'Профиль')

  // A hint is a dialog known by its name. Waiting until it is hidden keeps it from covering what
  // the next step has to press.
  const readHint = async (name: string) => {
    const hint = page.getByRole('dialog', { name })
    await hint.getByRole('button', { name: 'Понятно' }).click()
    await hint.waitFor({ state: 'hidden' })
  }
  await page.getByRole('button', { name: /^Круг/ }).click()
  await readHint('Ваш круг')
  // Joining is not what is tested here, so it is done past the screens, with the newcomer's own
  // token. The chat and the bills opened next are those of this meeting.
  const headers = { authorization: `Bearer ${service.tokenFor('novichok@example.com')}` }
  await fetch(`${origin}/activities/${meetingId('sketch')}/join`, { method: 'POST', headers })
  await page.goto(`${origin}/activity-chat/${meetingId('sketch')}`)
  await readHint('Чат встречи')
  await page.goto(`${origin}/bills/${meetingId('sketch')}`)
  await page.getByRole('button', { name: 'Добавить счёт' }).click()
  await readHint('Счёт')
})

test('a newcomer who looks for a meeting tells where and what they like', async () => {
  const app = await openApp({
    permissions: ['geolocation'],
    geolocation: { latitude: 55.7558, longitude: 37.6173 },
  })
  const { page } = app
  await signUp(app, 'gost@example.com', 'Саша')
  await goOn(page)
  await page.getByText('Хочу найти, куда сходить').click()
  await page.waitForURL('**/onboarding/location')
  await page.getByRole('button', { name: 'Разрешить геолокацию' }).click()
  await page.waitForURL('**/onboarding/interests')
  // A reload in the middle: the steps must go on from here, from what is stored, as the memory of
  // the page is gone.
  await page.reload()
  await page.getByText('Настолки').click()
  await goOn(page)
  await page.waitForURL('**/onboarding/done')
  await see(page, 'Ваша первая встреча')
  await page.getByRole('button', { name: /Пойду/ }).first().click()
  await page.waitForURL('**/activity/*')

  // None of the steps was opened again on the way out, to be gone on from later.
  assert.match(String(await storedOn(page)), /onboarding-progress = "null"/)
  // The steps have left the browser's history, those from before the reload as well.
  await page.goBack()
  await page.waitForURL('**/feed')
  await page.goBack()
  await page.waitForURL('about:blank')
})

test('the first visit gets the script packed: it is most of what a slow line waits for', async () => {
  const { page, origin } = await openApp()
  const script = await page.locator('script[src]').first().getAttribute('src')
  // Node's fetch offers to take gzip on its own and unpacks the body, but the header still tells
  // how the script was sent.
  const { headers } = await fetch(`${origin}${script}`)
  assert.equal(headers.get('content-encoding'), 'gzip')
})
