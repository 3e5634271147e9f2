/** What a person does on any screen, and what they then see. Buttons and fields are found by their whole name. */
import { join } from 'node:path'
import type { Locator, Page } from 'playwright-core'

import { ROOT } from '@/scripts/setup.mjs'

type Words = string | RegExp

export const button = (page: Page, name: Words): Locator => page.getByRole('button', { name, exact: true })

/** Of several with one name, the one in front: a sheet comes after its page, a pane after its list. */
export const frontButton = (page: Page, name: Words): Locator => button(page, name).last()

export const field = (page: Page, name: Words): Locator => page.getByRole('textbox', { name, exact: true })

export const press = (page: Page, name: Words): Promise<void> => frontButton(page, name).click()

export const fill = (page: Page, name: Words, text: string): Promise<void> => field(page, name).fill(text)

export const openTab = (page: Page, name: string): Promise<void> => page.getByRole('tab', { name }).click()

/** A regular expression meets the page's own spaces, and some of those don't break. */
export const textIn = (page: Page | Locator, text: Words): Locator =>
  page.getByText(typeof text === 'string' ? text : new RegExp(text.source.replaceAll(' ', '\\s'), text.flags))

/** The screens beneath keep their texts, but those don't count. */
export const see = (page: Page, text: Words): Promise<void> =>
  textIn(page, text).filter({ visible: true }).first().waitFor()

export const seeHeading = (page: Page, name: Words): Promise<void> => page.getByRole('heading', { name }).waitFor()

export const hasFocus = (control: Locator): Promise<void> => control.and(control.page().locator(':focus')).waitFor()

/** Goes there by the keyboard, and answers how many presses it takes from where the keyboard is. */
export async function tabTo(control: Locator): Promise<number> {
  const page = control.page()
  for (let presses = 0; ; presses += 1) {
    if (await control.and(page.locator(':focus')).count()) return presses
    await page.keyboard.press('Tab')
  }
}

/** Through the steps of a form. By the keyboard, which need not wait out a double tap. */
export async function goToSteps(page: Page, ...steps: string[]): Promise<void> {
  for (const step of steps) await button(page, `Далее: ${step}`).first().press('Enter')
}

/** Answers the file dialog that the button opens with pictures of the sample world. */
export async function pickScenes(page: Page, opener: string, ...scenes: string[]): Promise<void> {
  const choosing = page.waitForEvent('filechooser')
  await press(page, opener)
  await (await choosing).setFiles(scenes.map(scene => join(ROOT, `service/uploads/pictures/scenes/scene-${scene}.png`)))
}

/** A message, which begins with its author. */
export const bubble = (page: Page, text: Words): Locator => page.getByRole('article', { name: text })

export async function sendMessage(page: Page, text: string): Promise<void> {
  await fill(page, 'Сообщение', text)
  await press(page, 'Отправить сообщение')
}
