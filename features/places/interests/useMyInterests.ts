/** The user's interests, and adding to them. The service takes only the whole set, so additions never overlap. */
import { useState } from 'react'

import { useSaveProfile } from '@/lib/account/profile'
import { useAuth } from '@/lib/account/session'
import { useBusy } from '@/lib/async/useBusy'
import { useLoad } from '@/lib/async/useLoad'
import { unlessSilent } from '@/lib/client/whatBecameOf'
import { listMyInterests } from '@/lib/people/interestPages'
import { INTEREST_CAP, normalTag } from '@/lib/people/interests'
import { notify } from '@/ui/toast/toast'

export type MyInterests = ReturnType<typeof useMyInterests>

export function useMyInterests() {
  const { user } = useAuth()
  const saveProfile = useSaveProfile()
  const loaded = useLoad(listMyInterests, [])
  const [text, setText] = useState('')
  const [busy, whileBusy] = useBusy()
  const tags = loaded.data?.map(({ tag }) => tag) ?? user?.interestTags ?? []

  const add = async (typed: string) => {
    const tag = normalTag(typed)
    if (!tag || busy) return
    if (tags.includes(tag)) {
      setText('')
      return notify('Уже есть', `«${tag}» в списке.`)
    }
    if (tags.length >= INTEREST_CAP) {
      return notify('Больше не помещается', `Интересов может быть до ${INTEREST_CAP} — уберите лишний в правке.`)
    }
    await whileBusy(async () => {
      try {
        // Another device may have changed the set since it was shown here.
        const stored = (await unlessSilent(listMyInterests())).map(interest => interest.tag)
        await saveProfile({ interestTags: [...new Set([...stored, tag])] })
        // By then the next one may stand there.
        setText(current => (current === text ? '' : current))
        await loaded.reload()
      } catch {
        notify('Не удалось добавить', 'Проверьте сеть и попробуйте ещё раз.')
      }
    })
  }

  return { loaded, tags, text, setText, busy, add }
}
