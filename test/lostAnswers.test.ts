/** Calls that the service may do twice: when the answer is lost, nobody reads that they have failed. */
import { stopSeries } from '@/lib/activities/after/recaps'
import { completeDebrief, rateParticipant } from '@/lib/activities/after/debriefs'
import { saveAttendance } from '@/lib/activities/api'
import { changeBill } from '@/lib/bills/api'
import { resolveDirectThreadId } from '@/lib/chats/history'
import type { BillWrite } from '@/lib/records'
import { billId } from '@/service/bills/sample'
import type { Call } from '@/service/controls'
import { meetingId, personId, useTestService } from '@/test/service'

const service = useTestService()

const TEA: BillWrite = {
  title: 'Чай',
  amount: 100_00,
  currency: 'RUB',
  mode: 'equal',
  receiptUrls: [],
  participants: [{ userId: personId('katya') }],
}

test.each<[call: Call, write: () => Promise<unknown>]>([
  ['DELETE /activities/*/series', () => stopSeries(meetingId('obed'))],
  [
    'POST /activities/*/attendance',
    () => saveAttendance(meetingId('obed'), [{ userId: personId('lena'), attended: true }]),
  ],
  ['POST /activities/*/debrief/complete', () => completeDebrief(meetingId('obed'))],
  ['PUT /activities/*/debrief/reviews/*', () => rateParticipant(meetingId('obed'), personId('lena'), 5)],
  ['PATCH /bills/*', () => changeBill(billId('Такси для коробок'), TEA)],
  ['POST /threads', () => resolveDirectThreadId(personId('vera'))],
])('%s', async (call, write) => {
  await service.signInAs('masha')
  service.refuse(call, { cut: 'answer', times: 1 })
  await write()
  expect(service.requests()).toHaveLength(2)
})
