/** The editor of the user's own profile. Nothing reaches the profile before «Сохранить». */
import { useRef, useState } from 'react'
import type { ScrollView } from 'react-native'

import { useAuth } from '@/lib/account/session'
import type { User } from '@/lib/records'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { RowCard } from '@/ui/cards/RowCard'
import { ErrorLine } from '@/ui/fields/ErrorLine'
import { TextArea } from '@/ui/fields/TextArea'
import { TextField } from '@/ui/fields/TextField'
import { BottomBar } from '@/ui/screen/BottomBar'
import { Header } from '@/ui/screen/Header'
import { Screen } from '@/ui/screen/Screen'
import { ScrollBody } from '@/ui/screen/ScrollBody'

import { Interests } from './edit/Interests'
import { MoreFields } from './edit/MoreFields'
import { PhotoRow } from './edit/PhotoRow'
import { BIO_MAX } from './edit/profileForm'
import { useProfileEditor } from './edit/useProfileEditor'
import { editMoreOpenAtStart } from './tab/gaps'

/**
 * Any text may come in as more: it goes unchecked to editMoreOpenAtStart, which decides from it
 * and the user whether the lower fields start open.
 */
export function EditProfile({ more }: { more?: string }) {
  const { user } = useAuth()
  // Editor mounts only once there is a user, so its hooks start from a real User and need no null
  // checks. With no user, nothing is drawn.
  return user && <Editor user={user} more={more} />
}

function Editor({ user, more }: { user: User; more?: string }) {
  const { form, change, switchInterest, nicknameStatus, photo, error, saving, isSent, save } = useProfileEditor(user)
  // The function form runs on the first render only. Later changes of user or more neither open
  // nor close the section; from then on toggleMore is its only writer.
  const [isMoreOpen, setMoreOpen] = useState(() => editMoreOpenAtStart(user, more))
  const page = useRef<ScrollView>(null)

  const toggleMore = () => {
    setMoreOpen(!isMoreOpen)
    // isMoreOpen still holds the value from before the press, so false means that the section is
    // being opened. The scroll waits a frame to let MoreFields mount first; at once, it would aim
    // at the old end of the page. Closing does not scroll.
    if (!isMoreOpen) requestAnimationFrame(() => page.current?.scrollToEnd())
  }

  // The bar is handed to Screen apart from the scrolled fields, so the error stands right above
  // the button that led to it. The !! matters: an empty string left as a child of a view would be
  // bare text, which React Native does not accept outside Text.
  const footer = (
    <BottomBar>
      {!!error && <ErrorLine centered>{error}</ErrorLine>}
      <PrimaryAction size="lg" label="Сохранить" loading={saving} onPress={save} />
    </BottomBar>
  )

  return (
    <Screen header={<Header title="Изменить профиль" />} footer={footer}>
      <ScrollBody ref={page} busy={isSent} style={{ gap: 18 }}>
        <PhotoRow user={user} picker={photo} />
        <TextField
          label="Имя"
          placeholder="Ваше имя"
          dictatePrompt="Имя"
          value={form.name}
          onChangeText={name => change({ name })}
        />
        <TextArea
          counted
          label="О себе"
          hint="видно в вашем профиле"
          placeholder="Пара слов о себе"
          dictatePrompt="О себе"
          limit={BIO_MAX}
          value={form.bio}
          onChange={bio => change({ bio })}
        />
        <Interests interests={form.interests} onSwitch={switchInterest} />
        <RowCard
          title="Ещё"
          value="Пол · дата рождения · город"
          icon={isMoreOpen ? 'chevronUp' : 'chevronDown'}
          aria-expanded={isMoreOpen}
          onPress={toggleMore}
        />
        {isMoreOpen && <MoreFields form={form} nicknameStatus={nicknameStatus} onChange={change} />}
      </ScrollBody>
      {photo.sheetNode}
    </Screen>
  )
}
