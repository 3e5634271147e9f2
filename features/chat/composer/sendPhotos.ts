import { watchSession } from '@/lib/account/deviceWipe'
import type { ChatCalls } from '@/lib/chats/api'
import { badAnswer } from '@/lib/client/api'
import { newClientMessageId } from '@/lib/client/requests'
import { uploadImage } from '@/lib/client/upload'
import { whatBecameOf } from '@/lib/client/whatBecameOf'

type Calls = Pick<ChatCalls, 'loadMessages' | 'sendMessage'>

/** Tries again at once, then looks into the chat: a photo that is picked anew can't be told from another one. */
async function sendPhoto({ loadMessages, sendMessage }: Calls, url: string, text: string): Promise<void> {
  const clientMessageId = newClientMessageId()
  const send = async () => {
    const message = await sendMessage(text, url, null, clientMessageId)
    if (!message) throw badAnswer()
    return message
  }
  const find = async () =>
    (await loadMessages()).messages.find(
      message => message.clientMessageId === clientMessageId || message.imageUrl === url,
    )

  await whatBecameOf(send(), find)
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
