/** Writing into a chat from anywhere else in the app, where no outbox keeps the text. */
import { onDeviceWipe } from '../account/deviceWipe'
import { api, path } from '../client/api'
import { newClientMessageId } from '../client/requests'
import type { MessageWrite } from '../records'

/** By their content, the ids of messages that failed. They may have arrived all the same, with only the answer lost. */
const failedIds = new Map<string, string>()

onDeviceWipe(() => failedIds.clear())

/** The next try of a message that failed goes out under the same id, and so makes no second one. */
export async function postMessage(message: MessageWrite): Promise<void> {
  const content = JSON.stringify(message)
  const clientMessageId = failedIds.get(content) ?? newClientMessageId()
  failedIds.set(content, clientMessageId)
  await api.post(path`/messages`, { ...message, clientMessageId })
  failedIds.delete(content)
}
