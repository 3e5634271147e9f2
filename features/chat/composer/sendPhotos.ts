import { watchSession } from '@/lib/account/deviceWipe'
import type { ChatCalls } from '@/lib/chats/api'
import { newClientMessageId } from '@/lib/client/requests'
import { uploadImage } from '@/lib/client/upload'

/** A message for each photo, the caption with the first. Stops at the first failure; what was sent stays sent. */
export async function sendPhotos(sendMessage: ChatCalls['sendMessage'], uris: string[], caption = ''): Promise<void> {
  const isSameSession = watchSession()
  for (const [index, uri] of uris.entries()) {
    if (!isSameSession()) return
    const url = await uploadImage(uri, 'message')
    await sendMessage(index === 0 ? caption : '', url, null, newClientMessageId())
  }
}
