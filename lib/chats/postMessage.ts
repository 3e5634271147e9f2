/** Writing into a chat from anywhere else in the app, where no outbox keeps the text. */
import { onDeviceWipe } from '../account/deviceWipe'
import { api, path } from '../client/api'
import { newClientMessageId } from '../client/requests'
import { MINUTE_MS } from '../durations'
import type { MessageWrite } from '../records'

/** Whoever sends the same words later than this means them anew: «Кто уже едет?» may be asked twice. */
const SAME_TRY_MS = 5 * MINUTE_MS

/** By their content, the messages that failed. They may have arrived all the same, with only the answer lost. */
const failed = new Map<string, { clientMessageId: string; triedAt: number }>()

onDeviceWipe(() => failed.clear())

/** Every try of a message goes out under the same id, and so makes no second one. */
export async function postMessage(message: MessageWrite): Promise<void> {
  const content = JSON.stringify(message)
  const triedAt = Date.now()
  const last = failed.get(content)
  const clientMessageId = last && triedAt - last.triedAt < SAME_TRY_MS ? last.clientMessageId : newClientMessageId()
  failed.set(content, { clientMessageId, triedAt })
  await api.post(path`/messages`, { ...message, clientMessageId }, { repeatable: true })
  failed.delete(content)
}
