/** Signing in, up and out as a person does, with the code from the letter. */
import type { Page } from 'playwright-core'

import type { Controls } from '@/service/controls'

import type { OpenApp } from '../browser'
import { fill, openTab, press } from './steps'

/** From the first step of signing in. */
export async function askForCode(page: Page, email: string): Promise<void> {
  await page.getByRole('textbox', { name: 'Email' }).fill(email)
  await page.getByRole('button', { name: 'Получить код' }).click()
  await page.getByText('Введите код').waitFor()
}

export const typeCode = (page: Page, code: string): Promise<void> =>
  page.getByLabel('Код из письма, шесть цифр').fill(code, { force: true })

/** The last code that the service sent to an address. */
export function codeFor(service: Controls, email: string): string {
  const code = service.codeFor(email)
  if (!code) throw new Error(`No code was sent to ${email}`)
  return code
}

export const openSignIn = (page: Page): Promise<void> => page.getByText('Войти', { exact: true }).last().click()

async function proveAddress({ page, service }: OpenApp, email: string): Promise<void> {
  await askForCode(page, email)
  await typeCode(page, codeFor(service, email))
}

/** From the welcome to the feed. */
export async function signIn(app: OpenApp, email: string): Promise<void> {
  await openSignIn(app.page)
  await proveAddress(app, email)
  await app.page.waitForURL('**/feed')
}

/** From the welcome to the first step of the onboarding. */
export async function signUp(app: OpenApp, email: string, name: string): Promise<void> {
  const { page } = app
  await press(page, 'Начать')
  await proveAddress(app, email)
  await fill(page, /Ваше имя/, name)
  await page.keyboard.press('Enter')
  await page.waitForURL('**/onboarding/name')
}

/** From any tab. */
export async function openSettings(page: Page): Promise<void> {
  await openTab(page, 'Профиль')
  await press(page, 'Настройки')
}

/** From the settings to the welcome. */
export async function signOut(page: Page): Promise<void> {
  await page.getByText('Выйти из аккаунта').click()
  await press(page, 'Выйти')
  await page.waitForURL('**/onboarding')
}
