import { watchSession } from '@/lib/account/deviceWipe'
import type { ChatCalls } from '@/lib/chats/api'
import { badAnswer, isRefusal } from '@/lib/client/api'
import { newClientMessageId } from '@/lib/client/requests'
import { uploadImage } from '@/lib/client/upload'

type Calls = Pick<ChatCalls, 'loadMessages' | 'sendMessage'>

/** Looks for a photo whose answer got lost: picked again, it could not be told from a new one. */
async function sendPhoto({ loadMessages, sendMessage }: Calls, url: string, text: string): Promise<void> {
  const clientMessageId = newClientMessageId()
  const send = () => sendMessage(text, url, null, clientMessageId)
  const find = async () => (await loadMessages()).messages.find(message => message.clientMessageId === clientMessageId)

  for (const ask of [send, send, find]) {
    const message = await ask().catch(error => {
      if (isRefusal(error)) throw error
    })
    if (message) return
  }
  throw badAnswer()
}

/** A message for each photo, the caption with the first. Stops at the first failure; what was sent stays sent. */
export async function sendPhotos(
  calls: Calls,
  uris: string[],
  caption = '',
): Promise<{ sentCount: number; error?: unknown }> {
  const isSameSession = watchSession()
  let sentCount = 0
  try {
    for (const uri of uris) {
      if (!isSameSession()) break
      await sendPhoto(calls, await uploadImage(uri, 'message'), sentCount === 0 ? caption : '')
      sentCount += 1
    }
    return { sentCount }
  } catch (error) {
    return { sentCount, error }
  }
}
