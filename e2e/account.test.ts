/*
 * Walks the ways into and out of the app: a shared link, a dead link, an invitation and the
 * deletion of an account. Each `openApp` here starts a service of its own, so nothing that one
 * test changes reaches another. The hooks that `useBrowser` sets close the apps after each test
 * and fail it on an uncaught error.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'

import { meetingId } from '@/service/activities/sample/meetings'

import { useBrowser } from './browser'
import { codeFor } from './support/session'
import { see, seeHeading } from './support/steps'

const openApp = useBrowser()

test('a shared link opens its meeting, and leads a newcomer to the welcome', async () => {
  const link = `/a/${meetingId('beg')}?utm_medium=share`
  const signedIn = await openApp({ path: link, as: 'masha' })
  // The pattern has to match the whole address, so this also checks that the `utm_medium` query is
  // gone.
  await signedIn.page.waitForURL(`**/activity/${meetingId('beg')}`)
  await seeHeading(signedIn.page, 'Пробежка вдоль реки')

  const newcomer = await openApp({ path: link })
  await see(newcomer.page, 'Встречи рядом, куда можно одному')
})

test('a link to what does not exist leads on', async () => {
  const { page } = await openApp({ path: '/no-such-page', as: 'masha' })
  await page.getByRole('button', { name: 'Открыть ленту' }).click()
  await page.waitForURL('**/feed')
})

test('an invitation is answered from the inbox', async () => {
  const { page, service } = await openApp({ path: '/feed', as: 'masha' })
  await page.getByRole('button', { name: /Уведомления/ }).click()
  await page.getByRole('button', { name: 'Пойду' }).first().click()
  await see(page, /Вы идёте/)
  // The text alone could come from the screen; this shows that the answer reached the service.
  assert.ok(service.requests().some(({ method, path }) => method === 'POST' && path.endsWith('/join')))
})

test('an account is deleted with the code from the letter', async () => {
  const { page, service } = await openApp({ path: '/settings', as: 'masha' })
  await page.getByText('Удалить аккаунт').click()
  await page.getByRole('button', { name: 'Получить код на почту' }).click()
  await page.getByLabel('Код подтверждения').fill(codeFor(service, 'masha@example.com'))
  await page.getByRole('button', { name: 'Удалить аккаунт' }).click()
  await page.waitForURL('**/login')
})
