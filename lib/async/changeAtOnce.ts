/**
 * A change that shows under the finger and is sent afterwards. The calls for one record go out one after another,
 * and after the last of them the screen shows what the service last confirmed: quick taps cannot end in a wrong state.
 */
import { onDeviceWipe, watchSession } from '../account/deviceWipe'
import { createQueue } from './inOrder'

interface Change<Value> {
  /** Names what is changed, throughout the app: `like:${post.id}`. */
  record: string
  /** What the screen shows now. */
  from: Value
  to: Value
  /** `isSettled` is true once nothing is under way any more: what is loaded later then counts. */
  show: (value: Value, isSettled: boolean) => void
  /** Makes the call. It may answer what the service holds now; otherwise `to` counts as confirmed. */
  send: (confirmed: Value) => Promise<Value | void>
}

interface Unsettled<Value> {
  confirmed: Value
  calls: number
  inOrder: ReturnType<typeof createQueue>
}

const unsettled = new Map<string, Unsettled<unknown>>()

onDeviceWipe(() => unsettled.clear())

/**
 * Rejects as `send` does, once the screen is put right: telling the user is up to the caller.
 * A change that still waits for its turn at a sign-out is dropped.
 */
export async function changeAtOnce<Value>({ record, from, to, show, send }: Change<Value>): Promise<void> {
  const isSameSession = watchSession()
  const changes = (unsettled.get(record) ?? { confirmed: from, calls: 0, inOrder: createQueue() }) as Unsettled<Value>
  unsettled.set(record, changes)
  changes.calls++
  if (to !== from) show(to, false)
  try {
    await changes.inOrder(async () => {
      if (!isSameSession()) return
      const answered = await send(changes.confirmed)
      // A call without an answer of its own may give anything.
      changes.confirmed = typeof answered === typeof to ? (answered as Value) : to
    })
  } finally {
    if (--changes.calls === 0 && isSameSession()) {
      unsettled.delete(record)
      show(changes.confirmed, true)
    }
  }
}
