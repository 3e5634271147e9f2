import { test } from 'node:test'
import type { Page } from 'playwright-core'

import type { Controls } from '@/service/controls'

import { useBrowser } from './browser'
import { askForCode, codeFor, typeCode } from './signingIn'

const openApp = useBrowser()

async function signUp(page: Page, service: Controls, email: string, name: string): Promise<void> {
  await page.getByRole('button', { name: 'Начать' }).click()
  await askForCode(page, email)
  await typeCode(page, codeFor(service, email))
  await page.getByRole('textbox', { name: 'Ваше имя' }).fill(name)
  await page.keyboard.press('Enter')
  await page.waitForURL('**/onboarding/name')
}

const goOn = (page: Page): Promise<void> => page.getByRole('button', { name: 'Дальше' }).click()

test('a newcomer who gathers people is at their first meeting after two steps', async () => {
  const { page, service } = await openApp()
  await signUp(page, service, 'novichok@example.com', 'Женя')
  await goOn(page)
  await page.getByText('Хочу собрать встречу').click()
  await page.getByRole('heading', { name: 'Новая встреча' }).waitFor()
  await page.getByRole('button', { name: 'Назад' }).click()
  await page.waitForURL('**/feed')
  await page.getByRole('tab', { name: 'Профиль' }).waitFor()
})

test('a newcomer who looks for a meeting tells where and what they like', async () => {
  const { page, service } = await openApp({
    permissions: ['geolocation'],
    geolocation: { latitude: 55.7558, longitude: 37.6173 },
  })
  await signUp(page, service, 'gost@example.com', 'Саша')
  await goOn(page)
  await page.getByText('Хочу найти, куда сходить').click()
  await page.waitForURL('**/onboarding/location')
  await page.getByRole('button', { name: 'Разрешить геолокацию' }).click()
  await page.getByText('Настолки').click()
  await goOn(page)
  await page.waitForURL('**/onboarding/done')
  await page.getByText('Ваша первая встреча').waitFor()
  await page.getByRole('button', { name: /Пойду/ }).first().click()
  await page.waitForURL('**/activity/*')

  // The steps have left the browser's history.
  await page.goBack()
  await page.waitForURL('**/feed')
  await page.goBack()
  await page.waitForURL('about:blank')
})
