import { screen } from '@testing-library/react-native'

import type { Bill } from '@/lib/records'
import { openApp } from '@/test/openApp'
import { meetingId, personId, useTestService } from '@/test/service'

import { BillPane } from './BillPane'

const service = useTestService()

test('a debtor learns whom to pay, also when the payer has no share of the bill', async () => {
  const { bill } = await service.act<{ bill: Bill }>('masha', `POST /activities/${meetingId('obed')}/bills`, {
    title: 'Билеты',
    amount: 500_00,
    currency: 'RUB',
    mode: 'equal',
    receiptUrls: [],
    participants: [{ userId: personId('lena') }],
  })
  await service.signInAs('lena')
  openApp('/bill', { bill: () => <BillPane billId={bill.id} /> })
  expect(await screen.findByText(/^Получатель — Мария\. /)).toBeOnTheScreen()
})
