/*
 * Runs the bill calls in two ways. The first two tests use the test service, refuse chosen
 * requests and then read the list back to see what was really stored. The last two feed one fixed
 * answer to `getBill` to check how incomplete records are read.
 */
import type { BillWrite } from '@/lib/records'
import { fakeRequests } from '@/test/fakeRequests'
import { meetingId, personId, useTestService } from '@/test/service'

import { createBillOnce, getBill, listBills } from './api'
import { owesNothing } from './settlement'

const service = useTestService()

test('a bill whose answer got lost is not made twice, whatever was changed meanwhile, its receipt included', async () => {
  await service.signInAs('masha')
  const activityId = meetingId('obed')
  const titles = async () => (await listBills(activityId)).bills.map(({ title }) => title)
  const others = await titles()
  const bill = (title: string, receipt: string): BillWrite => ({
    title,
    amount: 100_00,
    currency: 'RUB',
    mode: 'equal',
    receiptUrls: [`https://files.test/${receipt}.png`],
    participants: [{ userId: personId('yulia') }],
  })

  // The bill is stored but its answer is lost, and the failing list keeps the first try from
  // finding that out.
  service.refuse('POST /activities/*/bills', { cut: 'answer', times: 1 })
  service.refuse('GET /activities/*/bills', { status: 503, times: 1 })
  const create = createBillOnce(activityId)
  await expect(create(bill('Десерт', 'blurred'))).rejects.toMatchObject({ status: 0 })
  // Stored and new bill share no receipt now, so the match has to be made with what was sent
  // first.
  await create(bill('Десерт и чай', 'sharp'))
  await createBillOnce(activityId)(bill('Десерт', 'other'))
  expect((await titles()).sort()).toEqual([...others, 'Десерт', 'Десерт и чай'].sort())
})

test('a bill that has arrived counts as made, though a debtor has paid meanwhile and nothing can be changed', async () => {
  await service.signInAs('masha')
  const activityId = meetingId('obed')
  const bill = (title: string): BillWrite => ({
    title,
    amount: 100_01,
    currency: 'RUB',
    mode: 'equal',
    receiptUrls: ['https://files.test/dessert.png'],
    participants: [{ userId: personId('yulia') }, { userId: personId('lena') }],
  })

  service.refuse('POST /activities/*/bills', { cut: 'answer', times: 1 })
  service.refuse('GET /activities/*/bills', { status: 503, times: 1 })
  const create = createBillOnce(activityId)
  await expect(create(bill('Десерт'))).rejects.toMatchObject({ status: 0 })
  const { id } = (await listBills(activityId)).bills.find(({ title }) => title === 'Десерт')!
  await service.act('lena', `POST /bills/${id}/participants/${personId('lena')}/mark-paid`)

  await expect(create(bill('Десерт и чай'))).rejects.toMatchObject({ code: 'PAYMENTS_STARTED' })
  // The change is refused again, but the stored bill already holds these very fields, so
  // `changeBill` swallows the refusal.
  await create(bill('Десерт'))
  expect((await listBills(activityId)).bills.filter(({ amount }) => amount === 100_01)).toHaveLength(1)
})

test('a bill of a mode that only newer apps know reads as split equally', async () => {
  // A strict comparison also fails on keys left behind as undefined, so null and unknown fields
  // have to be gone altogether.
  fakeRequests().next({ status: 200, text: '{"bill":{"id":"1","title":"Обед","mode":"weighted","currency":null}}' })
  expect(await getBill('1')).toStrictEqual({ id: '1', title: 'Обед' })
})

test('whoever was left blank owes nothing, also where their 0 is left out', async () => {
  // One share above 0 makes `readable` fill in 0 for oleg, while the payer's stays missing and so
  // is not taken for blank.
  const participants = [{ userId: 'payer' }, { userId: 'anya', share: 100 }, { userId: 'oleg' }]
  fakeRequests().next({ status: 200, text: JSON.stringify({ id: '1', createdBy: 'payer', participants }) })
  const bill = await getBill('1')
  expect(bill.participants?.filter(owesNothing).map(({ userId }) => userId)).toEqual(['oleg'])
})
