/*
 * Opens the page of a bill against the test service, as different members would see it. A bill is
 * written first, then a member signs in, and only then does the page open, because it loads the
 * bill for whoever is signed in. The cases cover how the payer is named when the data about them
 * is thin, and what happens to a share that was left blank.
 */
import { act, screen } from '@testing-library/react-native'

import { api } from '@/lib/client/api'
import type { ActivityMember, Bill } from '@/lib/records'
import { setAppState } from '@/test/comings'
import { openApp } from '@/test/openApp'
import { meetingId, personId, useTestService } from '@/test/service'

import { BillPane } from './BillPane'

const service = useTestService()

// One test replaces api.get, and the replacement would otherwise stay in force for the tests after
// it.
afterEach(() => jest.restoreAllMocks())

/**
 * The request is made as the payer, so that person becomes the bill's creator. The share is spread
 * last and brings the mode and the participants.
 */
const addLunchBill = async (share: { mode: string; participants: object[] }, payer = 'masha') => {
  const written = { title: 'Билеты', amount: 500_00, currency: 'RUB', receiptUrls: [], ...share }
  const { bill } = await service.act<{ bill: Bill }>(payer, `POST /activities/${meetingId('obed')}/bills`, written)
  return bill.id
}

test('a debtor learns whom to pay, also when the payer has no share of the bill', async () => {
  // Only the debtor is in the split, so the payer's name cannot come from the participants.
  const billId = await addLunchBill({ mode: 'equal', participants: [{ userId: personId('lena') }] })
  await service.signInAs('lena')
  openApp('/bill', { bill: () => <BillPane billId={billId} /> })
  expect(await screen.findByText(/^Получатель — Мария\. /)).toBeOnTheScreen()
})

test('a payer without a share can be told from a debtor of nearly the same name', async () => {
  // Both surnames begin with the same letter, so neither the first name nor an added initial would
  // tell the two apart. The page has to fall back on the full surname.
  await service.act('yulia', 'PATCH /me', { firstName: 'Мария', lastName: 'Седова' })
  const billId = await addLunchBill({
    mode: 'equal',
    participants: [{ userId: personId('lena') }, { userId: personId('yulia') }],
  })
  await service.signInAs('lena')
  openApp('/bill', { bill: () => <BillPane billId={billId} /> })
  expect(await screen.findByText(/^Получатель — Мария Соколова\. /)).toBeOnTheScreen()
  expect(screen.getByText('Мария Седова')).toBeOnTheScreen()
})

test('the host is named where neither the bill names anybody nor the members have them', async () => {
  const share = { mode: 'equal', participants: [{ userId: personId('masha') }, { userId: personId('lena') }] }
  const billId = await addLunchBill(share, 'lena')
  // The real method is taken before the spy replaces it. If the mock called api.get itself, it
  // would call itself without end.
  const { get } = api
  jest.spyOn(api, 'get').mockImplementation(async (path, options) => {
    const answer = await get<{ members?: ActivityMember[]; bill?: Bill }>(path, options)
    const members = answer.members?.filter(({ id }) => id !== personId('masha'))
    // Cuts each entry down to its id, share and status, so no name is left in the bill.
    const participants = answer.bill?.participants?.map(({ userId, share, status }) => ({ userId, share, status }))
    // Spreading undefined adds nothing, so an answer without members or without a bill passes
    // through unchanged.
    return { ...answer, ...(members && { members }), ...(participants && { bill: { ...answer.bill, participants } }) }
  })
  await service.signInAs('lena')
  openApp('/bill', { bill: () => <BillPane billId={billId} /> })
  expect(await screen.findByRole('button', { name: 'Отметить оплату: Мария' })).toBeOnTheScreen()
})

test('whoever’s share was left blank is asked for nothing, and the bill closes without them', async () => {
  const billId = await addLunchBill({
    mode: 'custom',
    participants: [{ userId: personId('lena') }, { userId: personId('yulia'), share: 500_00 }],
  })
  await service.signInAs('lena')
  openApp('/bill', { bill: () => <BillPane billId={billId} /> })
  // findByText fails on more than one match, so this also proves that just one of the two shares
  // counts as unpaid. Waiting for it also matters for the next check, which would pass on a page
  // that is still loading.
  await screen.findByText('не оплачено')
  expect(screen.queryByText('Деньги переданы')).toBeNull()

  await service.act('masha', `POST /bills/${billId}/participants/${personId('yulia')}/settle`)
  // The share was settled behind the page's back. Going to the background and returning is what
  // makes the page load the bill again.
  act(() => setAppState('background'))
  act(() => setAppState('active'))
  await screen.findByText(/Все рассчитались/)
  expect(screen.queryByText('не оплачено')).toBeNull()
})
