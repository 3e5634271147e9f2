/*
 * Takes shared bills through their states on several devices: declared, refused, confirmed,
 * offset, changed and deleted. Devices opened with `beside` share the first one's service, so a
 * press on one changes what the others find there. Much depends on the order of steps, as some
 * pages are reloaded to see the news and others are left stale on purpose.
 */
import assert from 'node:assert/strict'
import { test } from 'node:test'

import { meetingId, type MeetingKey } from '@/service/activities/sample/meetings'
import { billId } from '@/service/bills/sample'

import { useBrowser, WIDE } from './browser'
import { pageOf } from './support/addresses'
import { fill, pickScenes, press, see, textIn } from './support/steps'

const openApp = useBrowser()

const TAXI = billId('Такси для коробок')

const billsOf = (meeting: MeetingKey) => `/bills/${meetingId(meeting)}`

test('an itemised bill with a receipt: the debt is declared, refused, declared again and confirmed', async () => {
  const payer = await openApp({ path: pageOf('pirog'), as: 'masha' })
  const { page } = payer
  await press(page, /^Расходы/)
  await press(page, 'Добавить счёт')
  await fill(page, 'Название счёта', 'Пирог и чай')
  await page.getByRole('radio', { name: 'По позициям' }).click()
  await fill(page, 'Название позиции 1', 'Пирог')
  await fill(page, 'Цена позиции 1', '700,01')
  await page.getByRole('checkbox', { name: /^Никита .+ Пирог$/ }).click()
  await page.getByRole('checkbox', { name: /^Мария .+ Пирог$/ }).click()
  await press(page, 'Добавить позицию')
  await fill(page, 'Название позиции 2', 'Чай')
  await fill(page, 'Цена позиции 2', '200')
  await page.getByRole('checkbox', { name: /^Никита .+ Чай$/ }).click()
  // The pie is halved and the tea is Никита's alone: 700,01 / 2 is 350,005, and with 200 it comes
  // to 550,01 here, so the odd kopeck falls to him and not to the payer. An even price would leave
  // the rounding untested.
  await see(page, '550,01 ₽')
  await pickScenes(page, 'Из галереи', 'receipt')
  // The bill is created once this button is enabled again, after the photo was picked. The debtor
  // looks for the receipt later on.
  await page.getByRole('button', { name: 'Ещё фото', disabled: false }).waitFor()
  await press(page, 'Создать счёт')
  await see(page, 'Кто переводит: Никита.')

  const { page: debtor } = await openApp({ path: billsOf('pirog'), as: 'nikita', beside: payer })
  await press(debtor, 'Оплачено')
  await see(debtor, 'Вы отметили перевод')

  // Loads the debtor's mark from the service, so the test doesn't depend on news reaching an open
  // page.
  await page.reload()
  await press(page, 'Не пришло: Никита')
  await press(page, 'Не пришло')
  await see(page, 'Вам должны')

  await press(debtor, /^Пирог и чай/)
  await see(debtor, 'Пирог на 2, Чай')
  await debtor.getByRole('button', { name: 'Открыть чек' }).waitFor()
  await press(debtor, 'Деньги переданы')
  await see(debtor, 'Вы · ждёт подтверждения')

  await page.reload()
  await press(page, 'Подтвердить перевод: Никита, 550,01 ₽')
  await see(page, 'Счета встречи закрыты.')
})

test('mutual debts are offset; who presses second, or edits too late, is shown how things stand', async () => {
  const first = await openApp({ path: billsOf('vchera'), as: 'ilya' })
  const { page: second } = await openApp({
    path: billsOf('vchera'),
    as: 'masha',
    beside: first,
    // Nobody tells this device of the other's press.
    prepare: page => page.routeWebSocket(/\/ws$/, () => {}),
  })
  // Opened and filled in before the offset below, so that the form still holds a bill that could
  // be changed when it was loaded. Opened later, it would not test a late save.
  const { page: editing } = await openApp({ path: `/bill-edit/${TAXI}`, as: 'masha', beside: first })
  await see(second, 'Илья и вы — поровну')
  await fill(editing, 'Сумма, ₽', '400')

  await press(first.page, 'Зачесть')
  await see(first.page, 'Вы зачли расходы')

  await press(editing, 'Сохранить')
  await see(editing, 'Счёт уже нельзя изменить: кто-то отметил свою долю оплаченной.')

  // This page still offers the offset that the other side has already made. The press has to lead
  // to confirming that one, not to an error.
  await press(second, 'Зачесть')
  await press(second, 'Подтвердить зачёт: Илья')
  await see(second, 'Счета встречи закрыты.')
  // `count` doesn't wait, so it comes after the final state has been seen.
  assert.equal(await textIn(second, /^Не удалось/).count(), 0)
})

test('beside the list a changed bill shows its new amount, and a deleted one leaves the pane', async () => {
  const { page } = await openApp({ path: billsOf('vchera'), as: 'masha', viewport: WIDE })
  await press(page, /^Такси для коробок/)
  await press(page, 'Правка расхода')
  await fill(page, 'Сумма, ₽', '500')
  await press(page, 'Сохранить')
  await see(page, '500 ₽ · оплата: Мария')

  await press(page, 'Правка расхода')
  await press(page, 'Удалить счёт')
  await press(page, 'Удалить')
  // The pane falls back to its prompt, instead of keeping a bill that is no longer in the list.
  await see(page, 'Выберите счёт слева')
})
