/*
 * Runs the bill screens of the app against a test service and checks what the user sees, which
 * toasts come up and which requests were sent. Most tests have the same course: prepare debts
 * through service.act, open a route, change something on the service while the screen still shows
 * the older state, then press and compare. The service, the window size and the app state are
 * shared by the tests, so a fresh sign-in and width come before each of them. Sums are written in
 * hundredths in request bodies and in whole units on the screen: 100_00 reads as 100 ₽. Order
 * matters within a test, since a refusal or hold set before the first load would hit that load and
 * not the step meant.
 */
import { act, fireEvent, screen, userEvent, waitFor } from '@testing-library/react-native'
import { router, Stack } from 'expo-router'
import { Alert, Dimensions } from 'react-native'

import ActivityDetail from '@/app/activity/[id]'
import BillEditRoute from '@/app/bill-edit/[billId]'
import BillNewRoute from '@/app/bill-new/[id]'
import BillDetail from '@/app/bill/[billId]'
import BillsRoute from '@/app/bills/[id]'
import { api } from '@/lib/client/api'
import { uploadImage } from '@/lib/client/upload'
import { HOUR_MS } from '@/lib/durations'
import type { Activity, ActivityMember, Bill } from '@/lib/records'
import { billId } from '@/service/bills/sample'
import type { Call } from '@/service/controls'
import type { PersonKey } from '@/service/people/sample'
import { setAppState, setConnected } from '@/test/comings'
import { Blank, openApp } from '@/test/openApp'
import { meetingId, type MeetingKey, personId, useTestService } from '@/test/service'
import { button, press, seeToast, tap, toasts } from '@/test/steps'

// No factory is given here, so a test that picks a photo has to give uploadImage its own result
// first, either a ready address or a promise that it settles by hand.
jest.mock('@/lib/client/upload')
// Permission is granted and one picture is chosen at once, so a press on «Из галереи» goes
// straight on to the upload.
jest.mock('expo-image-picker', () => ({
  requestMediaLibraryPermissionsAsync: async () => ({ granted: true }),
  launchImageLibraryAsync: async () => ({ assets: [{ uri: 'file:///receipt.png' }] }),
}))

const service = useTestService()

/**
 * Keys are expo-router route names with the parameter in brackets. The index stands for '/', and
 * several editor tests take the return to that path as the sign that the form has closed.
 */
const SCREENS = {
  index: Blank,
  'activity/[id]': ActivityDetail,
  'bills/[id]': BillsRoute,
  'bill/[billId]': BillDetail,
  'bill-new/[id]': BillNewRoute,
  'bill-edit/[billId]': BillEditRoute,
}
/**
 * A bill of the meeting vchera that masha paid: 360 ₽ for two, so ilya owes her 180 ₽. Ilya has an
 * equal claim on her there, which is why the two debts can be offset.
 */
const TAXI = billId('Такси для коробок')
/**
 * A bill of the meeting obed that masha paid. Yulia has declared her share and waits for a
 * confirmation, while dima still owes his.
 */
const SOUP = billId('Фо-бо и весенние роллы')
/**
 * As const keeps the pattern of the path in the type, where a template would otherwise widen to
 * string.
 */
const LUNCH = `/activities/${meetingId('obed')}/bills` as const

const open = (url: string) => openApp(url, SCREENS, () => <Stack screenOptions={{ headerShown: false }} />)
const openBills = (meeting: MeetingKey) => open(`/bills/${meetingId(meeting)}`)
/**
 * Passes at once if the text was never there, so it proves something only after the text, or
 * something that comes with it, has been seen.
 */
const gone = (text: string | RegExp) => waitFor(() => expect(screen.queryByText(text)).not.toBeOnTheScreen())
/**
 * Requests made through service.act are recorded as well as those of the app. A test that prepares
 * data this way has to filter further, by ending, method or position, before it can say that the
 * app sent nothing.
 */
const writes = () => service.requests().filter(({ method }) => method !== 'GET')
const written = (ending: string) => writes().filter(({ path }) => path.endsWith(ending))
/**
 * The size outlives a test, which is why beforeEach sets it back to 390. At 1280 a bill opens in a
 * pane beside the list instead of on a page of its own.
 */
const setWidth = (width: number) => Dimensions.set({ window: { width, height: 800, scale: 1, fontScale: 1 } })

/** A bill of which the debtor owes all: 100 in its currency. */
const dessertFor = (debtor: PersonKey, currency = 'RUB') => ({
  title: 'Десерт',
  amount: 100_00,
  currency,
  mode: 'equal',
  receiptUrls: [],
  participants: [{ userId: personId(debtor) }],
})
/**
 * Posts a dessert of 100 to the meeting obed in the payer's name and returns its id. An omitted
 * currency arrives as undefined and so falls back to the default of dessertFor, RUB.
 */
async function addLunchBill(payer: PersonKey, debtor: PersonKey, currency?: string): Promise<string> {
  const { bill } = await service.act<{ bill: Bill }>(payer, `POST ${LUNCH}`, dessertFor(debtor, currency))
  return bill.id
}
/**
 * Takes back what yulia declared to masha, in roubles alone; a declaration in euros stays. Her
 * debt of 350 ₽ is then open again.
 */
const unmarkLunch = () => service.act('yulia', `POST ${LUNCH}/unmark`, { userId: personId('masha'), currency: 'RUB' })

// Masha is the user unless a test signs in somebody else, which has to happen before the screen
// opens.
beforeEach(async () => {
  setWidth(390)
  await service.signInAs('masha')
})

// Puts back the spies on api.get and Alert.alert, so that a doctored answer or an automatic press
// on a dialog doesn't reach the next test.
afterEach(() => jest.restoreAllMocks())

describe('the bills of a meeting', () => {
  test('several transfers are confirmed one at a time, and the last keeps its own button', async () => {
    // The first confirmation stays unanswered until release is called. That gives the time to see
    // that the button of the other transfer is disabled meanwhile.
    const release = service.hold('POST /bills/*/participants/*/confirm')
    openBills('hleb')
    await screen.findByText('700 ₽ − 300 ₽ в зачёт')
    await press(/^Подтвердить перевод: Юлия/)
    expect(await button(/^Подтвердить перевод: Елена/)).toBeDisabled()
    release()
    await screen.findByText('Ждут подтверждения · 1')
    // A string matches the whole text, so this finds the plain label and not one that goes on with
    // a sum.
    expect(screen.getByText('Подтвердить')).toBeOnTheScreen()
    expect(screen.getByText('Добавить расход')).toBeOnTheScreen()
  })

  test('whoever has left the meeting settles their bills, and is offered no new one', async () => {
    await service.signInAs('lena')
    await service.act('lena', `POST /activities/${meetingId('obed')}/leave`)
    // The star covers one segment of the path: the meeting itself is held back, while its bills
    // load. Lena can thus pay before the screen has heard that she left, and the button for a new
    // expense has to be gone once it has.
    const release = service.hold('GET /activities/*')
    openBills('obed')
    await press('Оплачено')
    await screen.findByText('Вы отметили перевод')
    release()
    await waitFor(() => expect(screen.queryByRole('button', { name: 'Добавить расход' })).not.toBeOnTheScreen())
  })

  test('a host without a role or a seat of their own is offered another expense', async () => {
    // The real function is taken before the spy replaces it. Calling api.get inside the mock would
    // call the mock again without end.
    const { get } = api
    jest.spyOn(api, 'get').mockImplementation(async (path, options) => {
      const answer = await get<{ activity?: Activity }>(path, options)
      // The same spy sees the requests for bills and members too; whatever carries no activity is
      // passed on untouched.
      if (!answer.activity) return answer
      // The three fields are named just to keep them out of the rest, so the screen gets a meeting
      // that says nothing about the standing of its reader.
      const { myRole, joined, myMembershipStatus, ...activity } = answer.activity
      return { activity }
    })
    openBills('obed')
    // The title shows that the doctored meeting has arrived. The next line doesn't wait, so
    // without this one it could look too early.
    await screen.findByText(/^Долгий обед без повода · /)
    expect(screen.getByRole('button', { name: 'Добавить расход' })).toBeOnTheScreen()
  })

  // Lena has left in each row before the call of the row is made. The second row then asks for a
  // seat again, and in the third masha, not lena, calls the meeting off.
  test.each<[standing: string, call: string, by: PersonKey]>([
    ['has left the meeting', 'leave', 'lena'],
    ['has asked for a seat again', 'join', 'lena'],
    ['left before it was called off', 'cancel', 'masha'],
  ])('whoever is on a bill finds it from the page of the meeting, also who %s', async (_standing, call, by) => {
    const meeting = `/activities/${meetingId('obed')}` as const
    const [startsAt, endsAt] = [30, 32].map(hours => new Date(Date.now() + hours * HOUR_MS).toISOString())
    // The meeting is moved to between 30 and 32 hours from now, and approval is switched on so
    // that joining again makes a request instead of giving a seat back.
    await service.act('masha', `PATCH ${meeting}`, { startsAt, endsAt, requiresApproval: true })
    await service.act('lena', `POST ${meeting}/leave`)
    await service.act(by, `POST ${meeting}/${call}`, { reason: 'Потоп' })
    await service.signInAs('lena')
    // Turns the path of the service into the route of the app, /activities/… into /activity/…,
    // with the same id.
    open(meeting.replace('activities', 'activity'))
    await button(/^Расходы/)
  })

  test('whoever leaves a meeting for the invited keeps the way to its bills', async () => {
    const id = meetingId('imeniny')
    await service.act('masha', `POST /activities/${id}/join`)
    // Masha is payer and sole participant of this bill, so after she leaves it is the bill that
    // ties her to the meeting.
    await service.act('masha', `POST /activities/${id}/bills`, dessertFor('masha'))
    open(`/activity/${id}`)
    await press('Выйти из встречи')
    await press('Отдать место')
    await screen.findByText('Вы вышли из встречи')
    await press(/^Расходы/)
    await screen.findByText('Десерт')
  })

  test('who has paid, shares no bill and has left the meeting is still named', async () => {
    const meeting = `/activities/${meetingId('partiya')}` as const
    // Both payers leave after adding a bill that masha alone has to pay. They are then neither
    // members nor participants, and their names have to come from their profiles.
    for (const payer of ['ilya', 'katya'] as const) {
      await service.act(payer, `POST ${meeting}/bills`, dessertFor('masha'))
      await service.act(payer, `POST ${meeting}/leave`)
    }
    // One profile can't be found, the other can. The line must name ilya and fall back to
    // «участник» for katya, instead of losing both names to one failure.
    service.refuse(`GET /users/${personId('katya')}`, { status: 404 })
    openBills('partiya')
    await screen.findByText(/^Кому переводить: Илья — 100 ₽, участник — 100 ₽\./)
    await press(/оплата: Илья/)
    await screen.findByText(/^Получатель — Илья\./)
  })

  test('whose profile fails at first is named once it can be read', async () => {
    const meeting = `/activities/${meetingId('partiya')}` as const
    await service.act('ilya', `POST ${meeting}/bills`, dessertFor('masha'))
    await service.act('ilya', `POST ${meeting}/leave`)
    // Fails once, so the first sight is «участник» and a later attempt can succeed.
    service.refuse(`GET /users/${personId('ilya')}`, { status: 503, times: 1 })
    // With advanceTimers the fake clock also runs along with real time, so the waiting in
    // findByText still works, and the test can jump over the pause before the next attempt.
    jest.useFakeTimers({ advanceTimers: true })
    openBills('partiya')
    await screen.findByText(/^Кому переводить: участник/)
    await act(() => jest.advanceTimersByTimeAsync(10_000))
    await screen.findByText(/^Кому переводить: Илья/)
  })

  test('after the first bill nobody reads that there was none, however slow the line', async () => {
    openBills('sad')
    await press('Добавить счёт')
    await screen.findByText(/^Кто делит/)
    // Set after the empty list has loaded and the form is open, so it catches the reload on the
    // way back. During that gap the list knows of no bill, yet must not claim that there was none.
    const release = service.hold('GET /activities/*/bills')
    await service.act('masha', `POST /activities/${meetingId('sad')}/bills`, dessertFor('masha'))
    await act(async () => router.back())
    // Shows that the list is in front again while its request still hangs; otherwise the absence
    // checked next would prove nothing.
    expect(screen.getByText('Счёт встречи')).toBeOnTheScreen()
    expect(screen.queryByText('Расходов не было')).toBeNull()
    release()
    await screen.findByText('Десерт')
  })

  test('a confirmation that went through in part says so and shows what is left', async () => {
    const dessert = await addLunchBill('masha', 'yulia')
    await unmarkLunch()
    // Yulia declares everything she owes masha in one go: 350 ₽ from before and 100 ₽ for the
    // dessert, which makes the 450 ₽ on the button.
    await service.act('yulia', `POST ${LUNCH}/settle-with/${personId('masha')}`, { currency: 'RUB' })
    // One of the two shares can't be confirmed. The 350 ₽ go through and 100 ₽ stay, so the screen
    // has to show the rest as well as the failure.
    service.refuse(`POST /bills/${dessert}/participants/*/confirm`, { status: 503 })
    openBills('obed')
    await press('Подтвердить перевод: Юлия, 450 ₽')
    await screen.findByText('Подтвердить 100 ₽')
    expect(toasts()).toEqual([expect.stringMatching(/^Не удалось подтвердить/)])
  })

  test('a transfer that was taken back meanwhile goes without a word', async () => {
    openBills('obed')
    await screen.findByText('Ждут подтверждения · 1')
    // The screen still offers the transfer while the service no longer has it. The press has to
    // notice that before it sends anything, hence no confirmation among the requests.
    await unmarkLunch()
    await press(/^Подтвердить перевод: Юлия/)
    await gone('Ждут подтверждения · 1')
    expect(toasts()).toEqual([])
    expect(written('/confirm')).toEqual([])
  })

  test('of two equal debts only the one that is declared by now is confirmed', async () => {
    // Two bills with the same people, sum and currency, so that nothing but the id of the bill
    // tells them apart.
    const [first, second] = [await addLunchBill('masha', 'yulia', 'EUR'), await addLunchBill('masha', 'yulia', 'EUR')]
    const markPaid = (bill: string) =>
      service.act('yulia', `POST /bills/${bill}/participants/${personId('yulia')}/mark-paid`)
    await markPaid(first)
    openBills('obed')
    await screen.findByText('Ждут подтверждения · 2')
    // The declaration moves from the first bill to the second while the screen stays as it was.
    // The button still reads 100 €, so a comparison of sums would notice nothing; the path of the
    // request shows which share was meant.
    await service.act('yulia', `POST ${LUNCH}/unmark`, { userId: personId('masha'), currency: 'EUR' })
    await markPaid(second)
    await press('Подтвердить перевод: Юлия, 100 €')
    await gone('Ждут подтверждения · 2')
    expect(written('/confirm').map(({ path }) => path)).toEqual([expect.stringContaining(second)])
  })

  test('whoever is no longer even sees what they owe, and nothing is offset', async () => {
    openBills('vchera')
    await screen.findByText('Зачесть')
    // Raises what masha owes ilya from 180 to 280 ₽ while he owes her 180. The offset on the
    // screen was an even one, and the press now shows the remaining debt instead of sending it.
    await service.act('ilya', `POST /activities/${meetingId('vchera')}/bills`, dessertFor('masha'))
    await press('Зачесть')
    await screen.findByText('280 ₽ − 180 ₽ в зачёт')
    expect(written('/offset')).toEqual([])
  })

  test.each([
    ['confirmed', /^Подтвердить перевод: Юлия/],
    ['refused', 'Не пришло'],
  ])('a transfer that has taken the place of the one on the screen is not %s unread', async (_name, answer) => {
    openBills('obed')
    await press('Не пришло: Юлия')
    // Both rows open the question about yulia's transfer. The first closes it again, so that its
    // press falls on the confirm button of the list; the second answers the open question.
    if (answer !== 'Не пришло') await userEvent.press(screen.getByLabelText('Отмена'))
    await unmarkLunch()
    // The new declaration has the same sum of 350 ₽ as the one taken back. It must still be there
    // after the press, because the user answered for its predecessor.
    await service.act('yulia', `POST ${LUNCH}/settle-with/${personId('masha')}`, { currency: 'RUB' })
    await userEvent.press(screen.getByLabelText(answer))
    await screen.findByText('Подтвердить 350 ₽')
  })

  test('no transfer is confirmed while the service doesn’t tell what waits by now', async () => {
    openBills('obed')
    await screen.findByText('Ждут подтверждения · 1')
    // Confirming starts by reading the bills again. This refusal meets that reading, and without
    // its result no confirmation may be sent.
    service.refuse('GET /activities/*/bills', { status: 503, times: 1 })
    await press(/^Подтвердить перевод: Юлия/)
    await waitFor(() => expect(toasts()).toEqual([expect.stringMatching(/^Не удалось подтвердить/)]))
    expect(writes()).toEqual([])
  })

  test('every creditor is tried, whatever happens to the first', async () => {
    await service.signInAs('lena')
    await addLunchBill('masha', 'lena', 'EUR')
    // The first of the two payments fails and the next is let through. Of 290 ₽ + 100 € the
    // roubles remain, which shows that the euros were still declared.
    service.refuse('POST /activities/*/bills/settle-with/*', { status: 503, times: 1 })
    openBills('obed')
    await screen.findByText('290 ₽ + 100 €')
    await press('Оплачено')
    await screen.findByText('Вы отметили перевод')
    expect(screen.getByText('290 ₽')).toBeOnTheScreen()
    expect(toasts()).toEqual([expect.stringMatching(/^Не удалось отметить оплату/)])
  })

  test('the second half of a double tap on «Оплачено» confirms nobody’s transfer', async () => {
    openBills('obed')
    await tap('Оплачено')
    await screen.findByText('Вы отметили перевод')
    // The pay button is gone after the first tap, so the second one can land on what moved into
    // its place. The button would be disabled if that tap had begun a confirmation.
    await tap(/^Подтвердить перевод: Юлия/, 400)
    expect(await button(/^Подтвердить перевод: Юлия/)).toBeEnabled()
  })

  test.each<[what: string, pay: RegExp | string, comes: () => Promise<unknown>]>([
    [
      'confirms a transfer',
      /^Подтвердить перевод: Юлия/,
      () => service.act('yulia', `POST ${LUNCH}/settle-with/${personId('masha')}`, { currency: 'RUB' }),
    ],
    ['declares a payment', 'Оплачено', () => addLunchBill('lena', 'masha')],
  ])('no press on «Добавить расход» %s that has just come there', async (_what, pay, comes) => {
    // Without yulia's declaration there is no confirm button at first, so it really does appear
    // during the first row.
    await unmarkLunch()
    openBills('obed')
    await screen.findByText('Добавить расход')
    await comes()
    // Leaving the app and coming back makes the screen read the bills again, which brings in the
    // button that comes() has prepared.
    act(() => setAppState('background'))
    act(() => setAppState('active'))
    await press(pay)
    expect(screen.getByRole('button', { name: pay })).toBeEnabled()
  })

  test('a declaration that is taken back is a debt again, less what is owed in return', async () => {
    openBills('hleb')
    await press(/^Отменить отметку о переводе/)
    await userEvent.press(screen.getByLabelText('Отменить отметку'))
    await screen.findByText(/^Кому переводить: Екатерина\. /)
    // Masha owes 700 ₽ and is owed 300 ₽. With the declaration gone the two are set against each
    // other again, and 400 ₽ are left to pay.
    expect(screen.getByText('400 ₽')).toBeOnTheScreen()
    expect(screen.getByText('700 ₽ − 300 ₽ в зачёт')).toBeOnTheScreen()
  })

  test('a transfer that is confirmed already cannot be taken back', async () => {
    openBills('hleb')
    await press(/^Отменить отметку о переводе/)
    await screen.findByText(/400 ₽ снова станет долгом\. Зачёт тоже отменится\.$/)
    const flour = billId('Мука, закваска и корзины')
    // Katya confirms while the question is open on masha's screen, so the answer comes too late
    // and the user has to be told why the mark can't be withdrawn.
    await service.act('katya', `POST /bills/${flour}/participants/${personId('masha')}/confirm`)
    await userEvent.press(screen.getByLabelText('Отменить отметку'))
    await gone('Вы отметили перевод')
    expect(toasts()).toEqual([expect.stringMatching(/^Перевод уже подтверждён/)])
  })

  test.each(['SETTLEMENT_CONFIRMED', 'ALREADY_PAID'])(
    'whoever has confirmed a part learns why they cannot refuse the rest: %s',
    async code => {
      await addLunchBill('masha', 'lena')
      // Two desserts of 100 ₽ are declared together and one is confirmed. The other still waits,
      // which is why the button for refusing has to remain.
      const dessert = await addLunchBill('masha', 'lena')
      await service.act('lena', `POST ${LUNCH}/settle-with/${personId('masha')}`, { currency: 'RUB' })
      await service.act('masha', `POST /bills/${dessert}/participants/${personId('lena')}/confirm`)
      // The first row leaves the answer to the test service; for the second, the conflict is
      // forced with its own code. Both must lead to the same explanation.
      if (code === 'ALREADY_PAID') service.refuse(`POST ${LUNCH}/reject`, { status: 409, code })

      openBills('obed')
      await press('Не пришло: Елена')
      await userEvent.press(screen.getByLabelText('Не пришло'))
      await waitFor(() => expect(toasts()).toEqual([expect.stringMatching(/^Часть перевода вы уже подтвердили/)]))
      expect(await button('Не пришло: Елена')).toBeOnTheScreen()
    },
  )

  // Each row names the call whose answer is lost, the presses that lead to it and a text that
  // appears when the call has taken effect. A second press answers the question that the first one
  // opens.
  test.each<[call: Call, who: PersonKey, meeting: MeetingKey, presses: (string | RegExp)[], after: string | RegExp]>([
    ['POST /activities/*/bills/settle-with/*', 'lena', 'obed', ['Оплачено'], 'Вы отметили перевод'],
    ['POST /activities/*/bills/offset', 'masha', 'vchera', ['Зачесть'], 'Вы зачли расходы'],
    [
      'POST /activities/*/bills/unmark',
      'masha',
      'hleb',
      [/^Отменить отметку о/, 'Отменить отметку'],
      /^Кому переводить/,
    ],
    ['POST /activities/*/bills/reject', 'masha', 'obed', ['Не пришло: Юлия', 'Не пришло'], '1 630 ₽'],
  ])('%s counts as done when only its answer was lost', async (call, who, meeting, presses, after) => {
    await service.signInAs(who)
    service.refuse(call, { cut: 'answer', times: 1 })
    openBills(meeting)
    await press(presses[0]!)
    if (presses[1]) await userEvent.press(screen.getByLabelText(presses[1]))
    await screen.findByText(after)
    expect(toasts()).toEqual([])
    // One write proves that the lost answer was cleared up by reading and not by sending the same
    // call again.
    expect(writes()).toHaveLength(1)
  })

  test('a transfer that got confirmed has not failed, although the service never says so', async () => {
    // No limit is set, so a repeated confirmation would lose its answer too. The screen can learn
    // the outcome from the bills alone.
    service.refuse('POST /bills/*/participants/*/confirm', { cut: 'answer' })
    openBills('obed')
    await press(/^Подтвердить перевод: Юлия/)
    await waitFor(() => expect(screen.queryByText(/^Ждут подтверждения/)).not.toBeOnTheScreen())
    expect(toasts()).toEqual([])
  })

  test('a payment whose answer is lost has not failed because another bill came in between', async () => {
    await service.signInAs('lena')
    // The app's own call is held and then cut off. The act below makes the same payment in its
    // stead, so that by the time the app looks, the debt has been declared.
    const release = service.hold('POST /activities/*/bills/settle-with/*', { cut: 'connection', times: 1 })
    openBills('obed')
    await press('Оплачено')
    await waitFor(() => expect(writes()).toHaveLength(1))
    await service.act('lena', `POST ${LUNCH}/settle-with/${personId('yulia')}`, { currency: 'RUB' })
    // Gives lena a new debt of 100 ₽ to the same creditor. The app may not take it for the old one
    // and conclude that the payment failed.
    await addLunchBill('yulia', 'lena')
    release()
    await screen.findByText('Вы отметили перевод')
    await screen.findByText(/^Кому переводить: Юлия/)
    expect(toasts()).toEqual([])
  })

  test('what was declared is a debt no more, also when the bills can’t be read then', async () => {
    await service.signInAs('lena')
    const release = service.hold('POST /activities/*/bills/settle-with/*', { times: 1 })
    openBills('obed')
    await press('Оплачено')
    await waitFor(() => expect(writes()).toHaveLength(1))
    // Has to come after the write was sent and before it is released: the payment succeeds, and
    // the reading that follows it fails.
    service.refuse('GET /activities/*/bills', { status: 503 })
    release()
    await screen.findByText('Не удалось загрузить расходы')
    service.calm()
    await press('Повторить')
    await screen.findByText('Вы отметили перевод')
  })

  test('an offset that is pressed without a network leaves the bills in sight', async () => {
    openBills('vchera')
    await screen.findByText('Зачесть')
    // Both the offset and the reading of the bills are cut off, yet the loaded list has to stay,
    // with its button usable again.
    setConnected(false)
    service.refuse('GET /activities/*/bills', { cut: 'connection' })
    service.refuse('POST /activities/*/bills/offset', { cut: 'connection' })
    await press('Зачесть')
    await waitFor(() => expect(toasts()).toEqual([expect.stringContaining('Не удалось зачесть')]))
    await waitFor(async () => expect(await button('Зачесть')).toBeEnabled())
    setConnected(true)
  })

  test('on an older service an offset goes share by share, and nothing can be taken back', async () => {
    service.playOlderService()
    openBills('vchera')
    await press('Зачесть')
    await screen.findByText('Вы отметили перевод')
    // Shows the way down to older calls: the offset is tried first, then the payment to one
    // creditor, then the single shares. The anchor in settle$ accepts that word at the end of a
    // path, while settle-with has an alternative of its own.
    expect(writes().map(({ path }) => /offset|settle-with|mark-paid|settle$/.exec(path)?.[0])).toEqual([
      'offset',
      'settle-with',
      'mark-paid',
      'settle',
    ])
    expect(toasts()).toEqual([expect.stringMatching(/^Пока нельзя отметить за участника/)])
    expect(screen.queryByText('Отменить отметку')).toBeNull()
  })

  test('on an older service the shares that were marked show, though another failed', async () => {
    // Gives masha a further share to pay, so that one can be refused and another marked under the
    // same press.
    await addLunchBill('yulia', 'masha')
    service.playOlderService()
    service.refuse('POST /bills/*/participants/*/mark-paid', { status: 503, times: 1 })
    openBills('obed')
    await press('Оплачено')
    await screen.findByText('Вы отметили перевод')
    expect(toasts()).toEqual([expect.stringMatching(/^Не удалось отметить оплату/)])
  })
})

describe('the page of a bill', () => {
  test('a declaration that was taken back meanwhile reloads without a word', async () => {
    open(`/bill/${SOUP}`)
    await screen.findByText('Подтвердить')
    // The page still shows the declaration that yulia has just withdrawn. The press must end in a
    // reload, with neither a confirmation nor a toast.
    await unmarkLunch()
    await press(/^Подтвердить оплату/)
    await screen.findByRole('button', { name: 'Отметить оплату: Юлия' })
    expect(toasts()).toEqual([])
    expect(written('/confirm')).toEqual([])
  })

  test('a debtor who was taken off the bill meanwhile is shown so without a word', async () => {
    const dessert = await addLunchBill('masha', 'dima')
    await service.signInAs('dima')
    open(`/bill/${dessert}`)
    await screen.findByText('Вы · не оплачено')
    // An edit sends the whole bill with its list of participants, so naming grisha alone takes
    // dima off it.
    await service.act('masha', `PATCH /bills/${dessert}`, dessertFor('grisha'))
    await press('Деньги переданы')
    await gone('Вы · не оплачено')
    expect(screen.getByText('Десерт')).toBeOnTheScreen()
    expect(toasts()).toEqual([])
  })

  test('a bill that was deleted meanwhile says so, and blames no connection', async () => {
    const dessert = await addLunchBill('masha', 'dima')
    await service.signInAs('dima')
    open(`/bill/${dessert}`)
    await screen.findByText('Вы · не оплачено')
    await service.act('masha', `DELETE /bills/${dessert}`)
    await press('Деньги переданы')
    await screen.findByText('Счёт удалён')
    expect(toasts()).toEqual([])
  })

  test.each([390, 1280])('whoever has paid says so, though the payer owes them as well: %s wide', async width => {
    setWidth(width)
    await service.signInAs('ilya')
    openBills('vchera')
    await press(/^Такси для коробок/)
    // In a regular expression \s matches a no-break space too, so the pattern holds whichever kind
    // stands between the number and the sign.
    await screen.findByText(/^Вы должны друг другу.* Если вы уже перевели 180\s₽, нажмите кнопку ниже$/)
    await press('Деньги переданы')
    await screen.findByText('Вы · ждёт подтверждения')
    expect(toasts()).toEqual([])
  })

  test('whoever has paid learns that an offset had closed the debt before they said so', async () => {
    await service.signInAs('ilya')
    open(`/bill/${TAXI}`)
    await button('Деньги переданы')
    const pair = { userId: personId('ilya'), currency: 'RUB' }
    // Sets 180 ₽ against 180 ₽ while ilya's page still shows his debt. His press then finds
    // nothing to declare, and he has to hear why.
    await service.act('masha', `POST /activities/${meetingId('vchera')}/bills/offset`, pair)
    await press('Деньги переданы')
    await screen.findByText(/Все рассчитались/)
    expect(toasts()).toEqual([expect.stringMatching(/^Этот долг уже был закрыт/)])
  })

  test.each([`/bill/${TAXI}`, `/bills/${meetingId('vchera')}`])(
    'an outsider learns why they see nothing: %s',
    async url => {
      await service.signInAs('timur')
      open(url)
      await screen.findByText('Это только для участников встречи')
      // Another attempt would bring the same answer, so none is offered.
      expect(screen.queryByText('Повторить')).toBeNull()
    },
  )

  test('a settled bill of no meeting leads to none', async () => {
    // Replaces the first answer alone; later calls reach the test service. The bill carries no
    // meeting, so the page has nowhere to lead.
    jest.spyOn(api, 'get').mockResolvedValueOnce({ id: 'old', createdBy: 'nobody', amount: 100, status: 'settled' })
    open('/bill/old')
    await screen.findByText(/Все рассчитались/)
    expect(screen.queryByText('К встрече ›')).toBeNull()
  })

  test('the payer closes the last share, and the bill is settled', async () => {
    open(`/bill/${TAXI}`)
    await press('Отметить оплату: Илья')
    await screen.findByText('Илья: 180 ₽ наличными или переводом — долг закроется')
    await press('Отметить как оплачено')
    await screen.findByText(/Все рассчитались/)
    expect(screen.getByText('К встрече ›')).toBeOnTheScreen()
  })

  test('after an edit it shows the new amount, and keeps it when a later load fails', async () => {
    open(`/bill/${TAXI}`)
    await press('Правка расхода')
    // The sum is typed with a decimal comma and must come back as 500,01 ₽.
    fireEvent.changeText(await screen.findByDisplayValue('360'), '500,01')
    await press('Сохранить')
    await screen.findByText(/^500,01 ₽ · оплата/)

    service.refuse('GET /bills/*', { status: 503 })
    await press('Правка расхода')
    await button('Повторить')
    expect(screen.queryByText('Сохранить')).toBeNull()
    await act(async () => router.back())
    // Waits until the reload on the way back has been sent. The filter looks at the path and not
    // the method, so the PATCH of the save is counted as well. Without this wait the old sum could
    // be seen before the failure had any chance to remove it.
    await waitFor(() => expect(service.requests().filter(({ path }) => path === `/bills/${TAXI}`)).toHaveLength(6))
    expect(screen.getByText(/^500,01 ₽ · оплата/)).toBeOnTheScreen()
  })
})

describe('a sum that changes while the debtor is at their bank', () => {
  // Makes artem the sole debtor, so his debt equals the amount of the bill: 400_00 means that he
  // owes 400 ₽. The bill is patched as a whole, hence the title and the other fields.
  const changeTaxi = (amount: number) =>
    service.act('masha', `PATCH /bills/${TAXI}`, { ...dessertFor('artem'), title: 'Такси', amount })

  test.each([
    ['on the page of its bill', `/bill/${TAXI}`, 'Деньги переданы'],
    ['among the bills of the meeting', `/bills/${meetingId('vchera')}`, 'Оплачено'],
  ])('is shown before it is declared: %s', async (_name, url, pay) => {
    await service.signInAs('artem')
    await changeTaxi(400_00)
    open(url)
    await screen.findAllByText('400 ₽')

    // The change happens while the app is in the background, as when the user pays at the bank.
    // The first tap then says 400 ₽ became 500 ₽ and declares nothing.
    act(() => setAppState('background'))
    await changeTaxi(500_00)
    act(() => setAppState('active'))
    await screen.findAllByText('500 ₽')
    await tap(pay)
    await waitFor(() => expect(toasts()).toEqual([expect.stringMatching(/Было 400\s₽, стало 500\s₽/)]))
    await tap(pay, 400)

    // This time the sum changes in front of the user, with no return to the app that would reload
    // it. The tap itself has to discover the 600 ₽.
    await changeTaxi(600_00)
    await tap(pay)
    await screen.findAllByText('600 ₽')
    await tap(pay, 400)
    expect(await button(pay)).toBeEnabled()
    // The changes of the taxi are recorded as PATCH, so looking at POST leaves just what the taps
    // could have declared.
    expect(writes().filter(({ method }) => method === 'POST')).toEqual([])

    await press(pay)
    await gone(/^Вы (должны|· не оплачено)$/)
    expect(toasts()).toEqual([expect.anything(), expect.stringMatching(/Было 500\s₽, стало 600\s₽/)])
  })

  // Opens dima's debt of 640 ₽ and runs the given change between leaving the app and returning. It
  // takes a function because a promise made by the caller would already have begun before the debt
  // was on the screen.
  const owe640 = async (whileAway: () => Promise<unknown>) => {
    await service.signInAs('dima')
    openBills('obed')
    await screen.findByText('640 ₽')
    act(() => setAppState('background'))
    await whileAway()
    act(() => setAppState('active'))
  }

  test('is named also after a press that reached nobody', async () => {
    await owe640(() => addLunchBill('masha', 'dima'))
    await screen.findByText('740 ₽')
    // The first press fails while reading the bills. It must not use up the notice that 640 ₽
    // became 740 ₽, which the second press still has to give.
    service.refuse('GET /activities/*/bills', { status: 400, times: 1 })
    await press('Оплачено')
    await waitFor(() => expect(toasts()).toEqual([expect.stringMatching(/^Не удалось/)]))
    await press('Оплачено')
    await waitFor(() => expect(toasts()[1]).toMatch(/Было 640\s₽, стало 740\s₽/))
    // The last write recorded is the dessert that masha added, so neither press has declared
    // anything.
    expect(writes().at(-1)?.path).toBe(LUNCH)
  })

  test('is named also when that debt was closed, and another one has come', async () => {
    await owe640(async () => {
      // Closes the whole debt to masha, and yulia's dessert opens one of 100 ₽. The notice says
      // 640 became 0 and not 100, because sums are compared for each creditor.
      await service.act('masha', `POST /bills/${SOUP}/participants/${personId('dima')}/settle`)
      await addLunchBill('yulia', 'dima')
    })
    await screen.findByText(/^Кому переводить: Юлия\./)
    await press('Оплачено')
    await waitFor(() => expect(toasts()).toEqual([expect.stringMatching(/Было 640\s₽, стало 0\s₽/)]))
    await press('Оплачено')
    await screen.findByText('Вы отметили перевод')
  })

  test('holds up no payment to somebody else, who gets no more than was paid', async () => {
    // The total grows from 640 to 740 ₽, but the addition is owed to yulia. What masha gets is
    // unchanged, so the payment goes through without a notice and yulia comes next.
    await owe640(() => addLunchBill('yulia', 'dima'))
    await screen.findByText('740 ₽')
    await press('Оплачено')
    await screen.findByText('Вы отметили перевод')
    expect(screen.getByText(/^Кому переводить: Юлия\./)).toBeOnTheScreen()
    expect(toasts()).toEqual([])
  })

  test.each(['before', 'after'])('has not changed by a payment of one’s own %s a look elsewhere', async when => {
    const lookElsewhere = () => (['background', 'active'] as const).forEach(state => act(() => setAppState(state)))
    // Here both debts are owed to masha, 640 + 100 = 740 ₽. Paying the dessert on its own page
    // leaves 640, a change dima made himself and needs no notice of, whether he left the app
    // before or after it.
    await addLunchBill('masha', 'dima')
    await service.signInAs('dima')
    openBills('obed')
    await screen.findByText('740 ₽')
    if (when === 'after') lookElsewhere()
    await press(/^Десерт/)
    await press('Деньги переданы')
    await screen.findByText('Вы · ждёт подтверждения')
    if (when === 'before') lookElsewhere()
    await act(async () => router.back())
    await press('Оплачено')
    await gone('Вы должны')
    expect(toasts()).toEqual([])
  })

  test.each([500, 300])('is named when it was declared all the same: %s ₽', async total => {
    await service.signInAs('artem')
    await changeTaxi(400_00)
    const release = service.hold('POST /bills/*/participants/*/mark-paid', { times: 1 })
    open(`/bill/${TAXI}`)
    await press('Деньги переданы')
    // Changing the taxi was a write too, so the test waits for the last one to be a POST. The sum
    // may change only when the declaration is already on its way.
    await waitFor(() => expect(writes().at(-1)?.method).toBe('POST'))
    await changeTaxi(total * 100)
    release()
    await gone('Вы · не оплачено')
    // The pattern is built from a string, so the backslash of \s has to be doubled. For 500 the
    // toast says that 500 ₽ were marked and not the 400 ₽ seen before.
    expect(toasts()).toEqual([expect.stringMatching(`^Отмечено ${total}\\s₽, а\\sне 400\\s₽`)])
  })
})

describe('the editor', () => {
  test.each([
    ['its page closes too', 390],
    ['the pane beside the list empties', 1280],
  ])('a bill is deleted: %s', async (_name, width) => {
    setWidth(width)
    // Answers the dialog at once with its last button, here the one that goes through with the
    // deletion.
    jest.spyOn(Alert, 'alert').mockImplementation((_title, _message, buttons) => buttons?.at(-1)?.onPress?.())
    open('/')
    // Starting from '/' and pushing the list gives the editor a history to return through, unlike
    // the next test, where the bill is opened by its address.
    await act(async () => router.push(`/bills/${meetingId('vchera')}`))
    await press(/^Такси для коробок/)
    await press('Правка расхода')
    await press('Удалить счёт')
    // Without the taxi nothing stands against ilya's 180 ₽, so masha now owes them.
    await screen.findByText('Вы должны')
    expect(screen).toHavePathname(`/bills/${meetingId('vchera')}`)
    expect(screen.queryByText('Такси для коробок')).toBeNull()
  })

  test('after the deletion of a bill that was opened by its address come the others of the meeting', async () => {
    jest.spyOn(Alert, 'alert').mockImplementation((_title, _message, buttons) => buttons?.at(-1)?.onPress?.())
    open(`/bill-edit/${TAXI}`)
    await press('Удалить счёт')
    await screen.findByText('Вы должны')
    expect(screen).toHavePathname(`/bills/${meetingId('vchera')}`)
  })

  test('a bill that was deleted meanwhile gets no empty form', async () => {
    await service.act('masha', `DELETE /bills/${TAXI}`)
    open(`/bill-edit/${TAXI}`)
    await screen.findByText('Счёт удалён.')
    expect(screen.queryByRole('button', { name: 'Сохранить' })).toBeNull()
  })

  // Both the meeting and its members are refused, so ilya's switch has to come from the bill
  // itself, and the payer must still be able to delete it.
  test.each([403, 404])('a bill stays its payer’s when its meeting is closed to them or gone: %s', async status => {
    service.refuse('GET /activities/*', { status })
    service.refuse('GET /activities/*/members', { status })
    open(`/bill-edit/${TAXI}`)
    expect(await screen.findByRole('switch', { name: /^Илья/ })).toBeChecked()
    expect(await button('Удалить счёт')).toBeOnTheScreen()
  })

  // Each row ends with what should set off the next attempt: the network going and coming back, or
  // ten seconds passing.
  test.each<[when: string, status: number, wait: () => unknown]>([
    ['the network is back', 400, () => [false, true].forEach(isConnected => act(() => setConnected(isConnected)))],
    ['the service answers again', 503, () => act(() => jest.advanceTimersByTime(10_000))],
  ])('a new bill whose people could not be read gets them when %s', async (_when, status, wait) => {
    const release = service.hold('GET /activities/*/members', { status, times: 1 })
    open(`/bill-new/${meetingId('obed')}`)
    await screen.findByText('Загрузка участников…')
    // Has to stand before release: a timer set by the failure would otherwise run on the real
    // clock, and moving the fake one would not reach it.
    jest.useFakeTimers({ advanceTimers: true })
    release()
    await waitFor(() => {
      // The trigger is repeated in each round of waitFor, as the first may come before the failure
      // has been dealt with. More than one request for members means that the app has tried again.
      wait()
      expect(service.requests().filter(({ path }) => path.includes('/members')).length).toBeGreaterThan(1)
    })
    jest.useRealTimers()
    await screen.findByText('Кто делит · 5')
  })

  test('a new bill says that its people could not be read, and offers to try again', async () => {
    service.refuse('GET /activities/*/members', { status: 503, times: 1 })
    open(`/bill-new/${meetingId('obed')}`)
    await screen.findByText('Участники не загрузились')
    expect(screen.queryByText('Загрузка участников…')).toBeNull()
    await press('Повторить')
    await screen.findByText('Кто делит · 5')
  })

  test('a new bill begins with all but those who didn’t come', async () => {
    open(`/bill-new/${meetingId('pirog')}`)
    expect(await screen.findByRole('switch', { name: 'Руслан' })).not.toBeChecked()
    expect(screen.getByText('Кто делит · 6')).toBeOnTheScreen()
  })

  test('a new bill has everybody of a large meeting', async () => {
    service.addGuests(meetingId('obed'), 30)
    open(`/bill-new/${meetingId('obed')}`)
    // The five of the meeting and thirty guests make 35.
    await screen.findByText('Кто делит · 35')
  })

  test('no press on the photos takes a person off the bill who has just come there', async () => {
    const release = service.hold('GET /activities/*/members', { times: 1 })
    open(`/bill-new/${meetingId('obed')}`)
    await screen.findByText('Загрузка участников…')
    release()
    await press(/^Елена/, 'switch')
    // The list of people has only just replaced the loading line, so the press was aimed at what
    // stood there before. Five are still on the bill, lena among them.
    expect(screen.getByText('Кто делит · 5')).toBeOnTheScreen()
  })

  /** A service may do so. */
  function listNoHost(): void {
    const { get } = api
    jest.spyOn(api, 'get').mockImplementation(async (path, options) => {
      const answer = await get<{ members?: ActivityMember[] }>(path, options)
      // Leaves masha, the host, out of each list of members. An empty list still counts as one
      // here, since an empty array is truthy; answers without members pass through as they are.
      const members = answer.members?.filter(({ id }) => id !== personId('masha'))
      return members ? { members } : answer
    })
  }

  test.each([
    ['a new bill', 'Создать счёт'],
    ['a changed one', 'Сохранить'],
  ])('%s has the host, and loses only the guest who has left the meeting meanwhile', async (_name, save) => {
    listNoHost()
    jest.mocked(uploadImage).mockResolvedValue('https://example.com/receipt.png')
    // Two people now share a first name, so the form has to tell them apart by the initial of the
    // surname, which the patterns below rely on.
    await service.act('dima', 'PATCH /me', { firstName: 'Елена' })
    const dessert = await addLunchBill('masha', 'yulia')
    open(save === 'Сохранить' ? `/bill-edit/${dessert}` : `/bill-new/${meetingId('obed')}`)
    // The host has a switch although the service doesn't list her. On a new bill it is on; on the
    // changed one it is off, because that dessert is yulia's alone.
    await screen.findByRole('switch', { name: /^Мария/, checked: save !== 'Сохранить' })
    fireEvent.changeText(screen.getByLabelText('Сумма, ₽'), '100')
    fireEvent.changeText(screen.getByLabelText('Название счёта'), 'Чай')
    await press('Из галереи')
    // The changed bill doesn't include lena yet, so she is added first. In both rows she is then
    // on the bill when she leaves the meeting.
    if (save === 'Сохранить') await press(/^Елена\sФ/, 'switch')
    await service.act('lena', `POST /activities/${meetingId('obed')}/leave`)

    await tap(save)
    // The first save tells who was dropped and keeps the form open, so that the new division is
    // seen before a later press sends it.
    await screen.findByText(/^Елена\sФ больше не участвует во встрече/)
    await tap(save, 400)
    expect(await button(save)).toBeEnabled()
    await press(save)
    await waitFor(() => expect(screen).toHavePathname('/'))
  })

  const enterAmount = (amount: string) => fireEvent.changeText(screen.getByLabelText('Сумма, ₽'), amount)

  test('what is missing is named until the form changes', async () => {
    open(`/bill-new/${meetingId('obed')}`)
    await screen.findByText('Кто делит · 5')
    await press('Создать счёт')
    await screen.findByText('Введите название счёта')
    // A single letter is enough: any change of the form clears the message.
    fireEvent.changeText(screen.getByLabelText('Название счёта'), 'Ч')
    expect(screen.queryByText('Введите название счёта')).toBeNull()
  })

  test.each<[name: string, save: string, call: Call]>([
    ['a new bill', 'Создать счёт', 'POST /activities/*/bills'],
    ['a changed one', 'Сохранить', 'PATCH /bills/*'],
  ])('%s takes no corrections while it is on its way, and all of them after a failure', async (_name, save, call) => {
    jest.mocked(uploadImage).mockResolvedValue('https://example.com/receipt.png')
    const dessert = save === 'Сохранить' && (await addLunchBill('masha', 'yulia'))
    open(dessert ? `/bill-edit/${dessert}` : `/bill-new/${meetingId('obed')}`)
    const amount = await screen.findByLabelText('Сумма, ₽')
    enterAmount('1500')
    fireEvent.changeText(screen.getByLabelText('Название счёта'), 'Чай')
    await press('Из галереи')
    const release = service.hold(call, { status: 503, times: 1 })
    await press(save)
    await waitFor(() => expect(writes().at(-1)?.body).toMatchObject({ amount: 1500_00 }))
    // Typed while the save is on its way, this digit has to be ignored, or the form would show a
    // sum that wasn't sent.
    await userEvent.type(amount, '0')
    expect(amount).toHaveDisplayValue('1500')
    release()
    await screen.findByText(/^Не удалось сохранить/)

    // After the failure the same digit counts: 1500 becomes 15000, which is sent as 15_000_00.
    await userEvent.type(amount, '0')
    await press(save)
    await waitFor(() => expect(screen).toHavePathname('/'))
    const { bills } = await service.act<{ bills: Bill[] }>('masha', `GET ${LUNCH}`)
    // Comparing the whole list also proves that the failed attempt left no second bill with that
    // title.
    expect(bills.filter(({ title }) => title === 'Чай')).toEqual([expect.objectContaining({ amount: 15_000_00 })])
  })

  // EXPLAINED has the shape of REFUSED, so the type of the table covers it; its message has to
  // appear in the toast. LOST needs as const to keep its literal value.
  const REFUSED = { status: 422, message: '' }
  const EXPLAINED = { status: 422, message: 'Счёт делят только участники' }
  const LOST = { cut: 'answer' } as const
  test.each<[name: string, save: string, call: Call, typeof REFUSED | typeof LOST, told: string]>([
    ['a new bill is refused', 'Создать счёт', 'POST /activities/*/bills', REFUSED, 'Счёт не сохранён. Проверьте поля'],
    ['a changed one is refused', 'Сохранить', 'PATCH /bills/*', REFUSED, 'Счёт не сохранён. Проверьте поля'],
    [
      'it was refused for a reason',
      'Сохранить',
      'PATCH /bills/*',
      EXPLAINED,
      'Счёт не сохранён. Счёт делят только участники',
    ],
    ['nobody knows of a new bill', 'Создать счёт', 'POST /activities/*/bills', LOST, 'Ответа не было. Счёт мог сохр'],
    ['nobody knows of a changed one', 'Сохранить', 'PATCH /bills/*', LOST, 'Ответа не было. Проверьте сумму счёта'],
    ['a deletion is refused', 'Удалить счёт', 'DELETE /bills/*', REFUSED, 'Не удалось удалить счёт'],
  ])('whoever has left the form reads that %s', async (_name, save, call, trouble, told) => {
    jest.mocked(uploadImage).mockResolvedValue('https://example.com/receipt.png')
    // The same answer serves the question about a deletion and one about leaving a changed form.
    jest.spyOn(Alert, 'alert').mockImplementation((_title, _message, buttons) => buttons?.at(-1)?.onPress?.())
    open('/')
    await act(async () =>
      router.push(save === 'Создать счёт' ? `/bill-new/${meetingId('obed')}` : `/bill-edit/${TAXI}`),
    )
    await screen.findByLabelText('Сумма, ₽')
    enterAmount('1500')
    fireEvent.changeText(screen.getByLabelText('Название счёта'), 'Чай')
    await press('Из галереи')
    const release = service.hold(call, trouble)
    await press(save)
    await waitFor(() => expect(writes()).toHaveLength(1))
    await press('Назад')
    expect(screen).toHavePathname('/')
    expect(toasts()).toEqual([])
    // From here on the list of bills can't tell whether a new bill has arrived, so the user has to
    // be warned that it may have.
    service.refuse('GET /activities/*/bills', { status: 503 })
    release()
    await seeToast(told)
  })

  describe('with a receipt on its way', () => {
    let upload: { arrive: (url: string) => void; fail: (error: Error) => void }
    beforeEach(() => {
      // The function given to Promise runs at once, so upload is set before the test begins. It
      // lets the test decide when the photo arrives or fails.
      jest.mocked(uploadImage).mockReturnValue(new Promise((arrive, fail) => (upload = { arrive, fail })))
    })

    async function saveDuringUpload() {
      open(`/bill-edit/${TAXI}`)
      await press('Из галереи')
      // The taxi has one receipt already. The second can be seen before its upload has ended, and
      // so the save is pressed while it is still under way.
      await waitFor(() => expect(screen.getAllByLabelText('Убрать фото чека')).toHaveLength(2))
      await press('Сохранить')
    }

    test('the save waits for it, and sends what the form holds by then', async () => {
      await saveDuringUpload()
      // Typed after the press on save, yet it has to be sent: the body is put together when the
      // photo has arrived and not when the button was pressed.
      enterAmount('500')
      await act(async () => upload.arrive('https://example.com/second.png'))
      await waitFor(() => expect(writes()).toHaveLength(1))
      expect(writes()[0]!.body).toMatchObject({
        amount: 500_00,
        receiptUrls: [expect.any(String), 'https://example.com/second.png'],
      })
    })

    test('whoever goes back is asked first', async () => {
      await saveDuringUpload()
      const alert = jest.spyOn(Alert, 'alert')
      await press('Назад')
      expect(alert.mock.lastCall?.[0]).toBe('Закрыть без сохранения?')
    })

    test('the save stops when it fails', async () => {
      await saveDuringUpload()
      await act(async () => upload.fail(new Error('offline')))
      await screen.findByText('Не удалось загрузить фото чека. Попробуйте ещё раз.')
      expect(screen.getByRole('button', { name: 'Сохранить' })).toBeEnabled()
      expect(writes()).toEqual([])
    })

    test('whoever has left for another screen learns that the save has stopped', async () => {
      await saveDuringUpload()
      // Puts another screen over the form without the question that going back would raise, so the
      // failure can reach the user by toast alone.
      act(() => router.push('/'))
      await act(async () => upload.fail(new Error('offline')))
      await seeToast('Счёт не сохранён. Не удалось загрузить фото чека.')
    })

    test('the first one is not waited for, and missed no longer once it is there', async () => {
      open(`/bill-new/${meetingId('obed')}`)
      await screen.findByText('Кто делит · 5')
      fireEvent.changeText(screen.getByLabelText('Сумма, ₽'), '100')
      fireEvent.changeText(screen.getByLabelText('Название счёта'), 'Чай')
      await press('Из галереи')
      await press('Создать счёт')
      // A new bill has no other receipt, so a photo still on its way counts as missing and the
      // save stops here. On the taxi, which has one, the save waits instead.
      await screen.findByText('Добавьте фото чека')
      await act(async () => upload.arrive('https://example.com/first.png'))
      expect(screen.queryByText('Добавьте фото чека')).toBeNull()
    })
  })
})
