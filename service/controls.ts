/** What tests may do to the service behind the app's back: its world, its clock, its faults, and a look inside. */
import type { AndroidRelease, ChatAddress, LiveEvent, User } from '@/lib/records'

import { passTime } from './activities/reminders'
import { addManyGuests } from './activities/sample/manyGuests'
import { addManyMeetings } from './activities/sample/manyMeetings'
import { chatNamedBy } from './chats/access'
import { fillChat } from './chats/sample/manyMessages'
import { addManyComments, addManyPosts } from './communities/samplePosts'
import { found } from './core/refusals'
import { fillWorld } from './families'
import { sendEvent } from './notifications/live'
import { userRecord } from './people/profiles'
import type { Account } from './people/records'
import type { World } from './world'

/** A method and a path. A star stands for one part of the path, such as an id. */
export type Call = `${'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE'} /${string}`

interface Trouble {
  /** Waits before anything else happens. */
  delayMs?: number
  /** Waits for this too. */
  released?: Promise<void>
  /** Refuses the call. */
  status?: number
  code?: string
  message?: string
  details?: unknown
  /** "connection" drops it without an answer, "answer" stops half-way through. */
  cut?: 'connection' | 'answer'
  /** How many calls it hits; without it, all until it is taken back. */
  times?: number
}

interface SeenRequest {
  method: string
  /** With its query. */
  path: string
  body: unknown
}

export type Controls = ReturnType<typeof createControls>

const literally = (text: string) => text.replace(/[.+?^${}()|[\]\\]/g, '\\$&')
const matcherOf = (call: Call) => new RegExp(`^${literally(call).replaceAll('*', '[^/?]+')}(\\?|$)`)

export function createControls(world: World) {
  let troubles: { call: Call; matches: RegExp; left: number; trouble: Trouble }[] = []
  let seen: SeenRequest[] = []

  /** By nickname, address or id. */
  const accountOf = (who: string): Account =>
    found(
      [...world.accounts.values()].find(({ id, email, nickname }) => [nickname, email, id].includes(who)),
      `Нет человека «${who}»`,
    )

  function refuse(call: Call, trouble: Trouble): void {
    troubles.push({ call, matches: matcherOf(call), left: trouble.times ?? Infinity, trouble })
  }

  return {
    // ── The world ──

    /** The same people and ids again, with their times around `now`. */
    reset(now?: number): void {
      troubles = []
      seen = []
      if (now != null) world.clock.set(now)
      fillWorld(world)
    },
    /** More meetings of strangers near Moscow. */
    addMeetings: (count: number): void => addManyMeetings(world, count),
    /** More people who go to a meeting, or wait for the host's answer. */
    addGuests: (activityId: string, count: number, status: 'joined' | 'pending' = 'joined'): void =>
      addManyGuests(world, activityId, count, status),
    /** Gives a chat a history of so many messages in place of its own. Best before the app opens it. */
    fillChat: (address: ChatAddress, count: number): void => fillChat(world, chatNamedBy(address), count),
    /** More posts of a community, and more comments under a post. Nobody is told. */
    addPosts: (communityId: string, count: number): void => addManyPosts(world, communityId, count),
    addComments: (postId: string, count: number): void => addManyComments(world, postId, count),
    /** Anybody's own record: by nickname, address or id. */
    person: (who: string): User => userRecord(world, accountOf(who)),
    /** A session of anybody. */
    tokenFor: (who: string): string => world.seals.openSession(accountOf(who).id),
    /** Offers the app a newer version, or none. */
    offerRelease(release: AndroidRelease | null): void {
      world.androidRelease = release
    },

    // ── The clock ──

    now: (): number => world.clock.now(),
    /** Leaves out what would have fallen due. */
    setClock(time: number): void {
      world.clock.set(time)
      world.passedUntil = time
    },
    /** Does all that falls due in between, in order. */
    moveClock(byMs: number): void {
      const time = world.clock.now() + byMs
      passTime(world, time)
      world.clock.set(time)
    },

    // ── Trouble ──

    /** Makes a call fail, come late or break off: refuse('POST /notifications/read', { status: 503, times: 1 }) */
    refuse,
    /** Keeps a call waiting until the function that it gives is called. Unlike a delay, that can't run out too soon. */
    hold(call: Call, trouble: Trouble = {}): () => void {
      let release = () => {}
      refuse(call, { ...trouble, released: new Promise(resolve => (release = resolve)) })
      return release
    },
    /** Takes back the trouble of one call, or all. */
    calm(call?: Call): void {
      troubles = call ? troubles.filter(entry => entry.call !== call) : []
    },
    /** Answers about bills like a service from before the settlements, until the next reset. */
    playOlderService(): void {
      world.knowsSettlements = false
    },
    /** Notes a request, and gives the trouble that it runs into. */
    meet(request: SeenRequest): Trouble | undefined {
      seen.push(request)
      const entry = troubles.find(({ matches, left }) => left > 0 && matches.test(`${request.method} ${request.path}`))
      if (entry) entry.left -= 1
      return entry?.trouble
    },

    // ── The websocket ──

    closeSockets(): void {
      for (const { socket } of world.sockets) socket.close()
    },
    /** They stay open but send nothing, pongs included. */
    silenceSockets(silent = true): void {
      world.socketsSilent = silent
    },
    sendEvent: (who: string, event: LiveEvent): void => sendEvent(world, [accountOf(who).id], event),

    // ── A look inside ──

    requests: () => seen,
    codeFor: (email: string) => world.signInCodes.get(email)?.code,
    pushes: () => world.pushes,
    analytics: () => world.analytics,
  }
}
