/** Puts a chat of the sample world together from a few words a message. */
import { MINUTE_MS } from '@/lib/durations'

import { isoOf } from '../../core/clock'
import { idFor } from '../../core/ids'
import { type PersonKey, personId } from '../../people/sample'
import type { SceneName } from '../../uploads/pictures/drawScene'
import type { World } from '../../world'
import { addMessage, newPoll } from '../add'
import type { Chat, ChatPrefs, StoredMessage, StoredPoll } from '../records'
import { setPrefs } from '../rules'

interface SamplePoll {
  question: string
  /** Each answer with those who chose it. */
  answers: Record<string, PersonKey[]>
  multiple?: boolean
  closed?: boolean
}

interface Details {
  photo?: SceneName
  poll?: SamplePoll
  reactions?: Partial<Record<PersonKey, string>>
  /** Quotes the message that stands so many lines above. */
  quotes?: number
  edited?: boolean
  deleted?: boolean
}

/** "—" speaks for the service itself. */
export type Line = [who: PersonKey | '—', text: string | null, details?: Details]

export interface Talk {
  /** How long ago the last line was written, and the pause between two lines. */
  ago: number
  pause?: number
  lines: Line[]
  /** How many of the last lines the main user has not read. */
  unread?: number
  prefs?: Partial<ChatPrefs>
}

function pollOf({ question, answers, multiple = false, closed = false }: SamplePoll): StoredPoll {
  const poll = newPoll({ question, options: Object.keys(answers), multiple }, text => idFor(`${question} ${text}`))
  for (const { id, text } of poll.options) {
    for (const voterId of answers[text]!.map(personId))
      poll.votes.set(voterId, [...(poll.votes.get(voterId) ?? []), id])
  }
  return { ...poll, closed }
}

/** Everybody has read as far as their own last line. */
export function talk(world: World, chat: Chat, { ago, pause = 7 * MINUTE_MS, lines, unread = 0, prefs }: Talk): void {
  const last = world.clock.now() - ago
  const written: StoredMessage[] = []
  for (const [index, [who, text, details = {}]] of lines.entries()) {
    const { photo, poll, reactions = {}, quotes, edited, deleted = false } = details
    const senderId = who === '—' ? null : personId(who)
    const time = last - (lines.length - 1 - index) * pause
    const message = addMessage(world, chat, {
      id: idFor(`message ${chat.id} ${index}`),
      ...{ senderId, text, deleted },
      imageUrl: photo ? `/uploads/scene-${photo}.png` : null,
      poll: poll ? pollOf(poll) : null,
      replyTo: quotes ? written.at(-quotes)! : null,
      reactions: new Map(Object.entries(reactions).map(([person, emoji]) => [personId(person as PersonKey), emoji])),
      createdAt: isoOf(time),
      editedAt: edited ? isoOf(time + MINUTE_MS) : null,
    })
    written.push(message)
    if (senderId) chat.readUpTo.set(senderId, message.seq)
  }
  chat.readUpTo.set(personId('masha'), chat.lastSeq - unread)
  if (prefs) setPrefs(chat, personId('masha'), prefs)
}
