import { didNothing } from './api'
import { holds, unlessSilent, whatBecameOf } from './whatBecameOf'

/**
 * Makes a record once, however often that is tried: the service makes a new one at each call, and a try that wasn't
 * refused may have gone through. `findArrived` looks for it before the try counts as failed, and again before the next
 * one: the service may have taken its time. It must not change anything: it may end long after the try.
 */
export function createOnce<Args extends unknown[], Made>(
  create: (...args: Args) => Promise<Made>,
  findArrived: (...args: Args) => Promise<Made | undefined>,
): (...args: Args) => Promise<Made> {
  let isUnsure = false
  return async (...args) => {
    const look = () => findArrived(...args)
    try {
      const made = (isUnsure ? await unlessSilent(look()) : undefined) ?? (await whatBecameOf(create(...args), look))
      isUnsure = false
      return made
    } catch (error) {
      isUnsure ||= !didNothing(error)
      throw error
    }
  }
}

interface FormCalls<Body, Listed, Made> {
  create: (body: Body) => Promise<Made>
  /** Those among which one that has arrived would stand. */
  list: () => Promise<Listed[]>
  /** Unless given, a listed one is the same when it holds all that was sent. */
  isSame?: (listed: Listed, sent: Body) => boolean
  update: (id: string, body: Body) => Promise<Made>
}

/**
 * Gives the function that makes the record of one form, once, however often that is tried. What the form has changed
 * since is brought to the record that has arrived. Each form needs its own: another one means another record.
 */
export function createFromForm<
  Body extends object,
  Listed extends { id: string },
  Made extends { id?: string } | undefined,
>({ create, list, isSame = holds, update }: FormCalls<Body, Listed, Made>): (body: Body) => Promise<Made> {
  /** Any of it may have arrived. */
  const sent: Body[] = []
  const makeOrFind = createOnce<[Body], { id?: string; made?: Made }>(
    async body => {
      sent.push(body)
      const made = await create(body)
      return { id: made?.id, made }
    },
    async () => {
      const arrived = (await list()).find(listed => sent.some(tried => isSame(listed, tried)))
      return arrived && { id: arrived.id }
    },
  )

  let knownId: string | undefined
  return async body => {
    if (!knownId) {
      const answer = await makeOrFind(body)
      knownId = answer.id
      if ('made' in answer) return answer.made!
    }
    return update(knownId!, body)
  }
}
