/*
 * Checks the tally, the names and two card texts. The first two tests use bills built by hand; the
 * last lets two people make 200 pseudo-random moves on the test service, and after each compares
 * Masha's tally with a balance that the test keeps itself. The seed is fixed, so the numbers drawn
 * repeat from run to run.
 */
import type { Bill, Currency, Minor, PersonBasics, Settlement } from '@/lib/records'
import { meetingId, personId, useTestService } from '@/test/service'

import { oweCard, owedCard } from './cardTexts'
import { namesFrom, tallyOf } from './tally'

const service = useTestService()

/**
 * The id leaves out the share, so two bills with the same people and currency would collide.
 */
const bill = (createdBy: string, debtorId: string, share: Minor, currency: Currency = 'RUB'): Bill => ({
  id: `${createdBy} ${debtorId} ${currency}`,
  title: 'Обед',
  createdBy,
  amount: share,
  currency,
  participants: [{ userId: debtorId, share }],
})

test('debts are offset within a currency, never across two', () => {
  // In minor units 700_00 − 300_01 leaves 399_99 to pay in roubles, while the 4 € owed to me stay
  // whole.
  const bills = [bill('Аня', 'Я', 700_00), bill('Я', 'Аня', 300_01), bill('Я', 'Аня', 4_00, 'EUR')]
  const tally = tallyOf(bills, [], 'Я')
  expect(oweCard(tally, String)).toMatchObject({
    sum: '399,99 ₽',
    lines: [expect.stringMatching(/^Кому переводить: Аня\. /), '700 ₽\u00a0− 300,01 ₽ в\u00a0зачёт'],
  })
  expect(owedCard(tally, String)).toMatchObject({ sum: '4 €', lines: ['Кто переводит: Аня.', null] })
})

test('people of the bills who share a first name can be told apart, also a payer without a share', () => {
  const participants = [
    { userId: '1', name: 'Анна Белова' },
    { userId: '2', name: 'Илья Котов' },
  ]
  const roster = [
    { id: '3', name: 'Анна Котова' },
    { id: '4', name: 'Илья Орлов' },
  ] as PersonBasics[]
  // Person 3 only created the bill, yet makes both Аннас need an initial. Person 4 is on no bill,
  // so Илья needs none, and 5 is unknown.
  const nameOf = namesFrom([{ ...bill('3', '1', 1), participants }], roster)
  expect(['1', '2', '3', '5'].map(nameOf)).toEqual(['Анна\u00a0Б', 'Илья', 'Анна\u00a0К', 'участник'])
})

test('in whatever order two people add bills, declare, take back and confirm, no hundredth is lost', async () => {
  const BILLS = `/activities/${meetingId('pirog')}/bills` as const
  let seed = 17
  // Each call advances the seed, so adding or moving a call changes all later rounds. The product
  // stays under 2 ** 53 and is therefore exact.
  const below = (limit: number) => (seed = (seed * 48_271) % 2_147_483_647) % limit
  const tallyFor = async (person: 'masha' | 'nikita') => {
    const { bills, settlements } = await service.act<{ bills: Bill[]; settlements: Settlement[] }>(
      person,
      `GET ${BILLS}`,
    )
    return tallyOf(bills, settlements, personId(person))
  }
  /** What Masha is behind with, by the shares that were entered and the money that has arrived. */
  let mashaOwes = 0

  for (let round = 0; round < 200; round += 1) {
    // The sign turns the actor's view into Masha's: 1 when she acts, −1 when Nikita does.
    const [actor, other, sign] = below(2) ? (['masha', 'nikita', 1] as const) : (['nikita', 'masha', -1] as const)
    const pair = { userId: personId(other), currency: 'RUB' }
    const { owe, even, sent, confirms } = await tallyFor(actor)
    // A step whose condition fails falls through to settling or offsetting, as step 4 does
    // directly.
    const step = below(5)
    if (step === 0) {
      // Few different amounts, so that debts come out even now and then.
      const amount = (below(3) + 1) * 100_01
      const shared = { title: 'Чай', amount, currency: 'RUB', mode: 'equal', receiptUrls: [] }
      await service.act(actor, `POST ${BILLS}`, { ...shared, participants: [{ userId: pair.userId }] })
      // The other person bears the whole amount, so a bill of 100_01 from Masha lowers what she
      // owes by 100_01.
      mashaOwes -= sign * amount
    } else if (step === 1 && sent[0]) await service.act(actor, `POST ${BILLS}/unmark`, pair)
    else if (step === 2 && confirms[0]) await service.act(actor, `POST ${BILLS}/reject`, pair)
    else if (step === 3 && confirms[0]) {
      for (const id of confirms[0].billIds)
        await service.act(actor, `POST /bills/${id}/participants/${pair.userId}/confirm`)
      // Only a confirmation moves money; declaring, taking back, refusing and offsetting must
      // leave this balance as it was.
      mashaOwes += sign * confirms[0].amount
    } else if (owe[0]) await service.act(actor, `POST ${BILLS}/settle-with/${pair.userId}`, { currency: 'RUB' })
    else if (even[0]) await service.act(actor, `POST ${BILLS}/offset`, pair)

    const shown = await tallyFor('masha')
    const open = (shown.owe[0] ?? shown.owed[0])?.amount ?? 0
    // Declared money has not arrived yet, so it is added back: if Masha owes 200_02 and declares
    // it, open is 0, sent is 200_02 and the total is unchanged.
    expect(open + (shown.sent[0]?.amount ?? 0) - (shown.confirms[0]?.amount ?? 0)).toBe(mashaOwes)
  }
})
