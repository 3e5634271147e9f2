/** A history of any length, for tests of paging and for measuring. */
import { MINUTE_MS } from '@/lib/durations'

import { isoOf } from '../../core/clock'
import { found } from '../../core/refusals'
import type { World } from '../../world'
import { type ChatName, peopleIn } from '../access'
import { addMessage, chatOf } from '../add'

/** Rows of different heights, as a real chat has them. */
const ENDINGS = [
  '',
  ': буду через десять минут',
  '',
  ': кто-нибудь знает, до которого часа там открыто?',
  ': если пойдёт дождь, встречаемся внутри, у гардероба, а потом решим на месте, куда идти дальше и кто берёт зонт',
]

/** Replaces what the chat held by "Сообщение 1" and so on, a minute apart until now, read by all. Nobody is told. */
export function fillChat(world: World, name: ChatName, count: number): void {
  const people = peopleIn(world, name)
  found(people[0], 'Нет такого чата')
  const chat = Object.assign(chatOf(world, name.kind, name.id), { messages: [], lastSeq: 0 })
  const now = world.clock.now()
  for (let number = 1; number <= count; number += 1) {
    addMessage(world, chat, {
      senderId: people[number % people.length]!,
      text: `Сообщение ${number}${ENDINGS[number % ENDINGS.length]}`,
      createdAt: isoOf(now - (count - number) * MINUTE_MS),
    })
  }
  chat.readUpTo = new Map(people.map(id => [id, count]))
}
