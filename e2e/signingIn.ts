/** Signing in as a person does, with the code from the letter. */
import type { Page } from 'playwright-core'

import type { Controls } from '@/service/controls'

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
