import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { useSaveProfile } from '@/lib/account/profile'
import { INTEREST_TAG_MAX } from '@/lib/social/interests'
import { RoundButton } from '@/ui/buttons/RoundButton'
import { Chips } from '@/ui/fields/Chips'
import { TextField } from '@/ui/fields/TextField'
import { notify } from '@/ui/toast'

import { INTEREST_CAP, normalTag, offeredTags } from './interestRules'

interface Props {
  /** All that the user has: the service takes only the whole set. */
  tags: readonly string[]
  onAdded: () => Promise<void>
}

/** Adds interests one by one, typed or picked. */
export function AddInterest({ tags, onAdded }: Props) {
  const saveProfile = useSaveProfile()
  const [text, setText] = useState('')
  const [busy, setBusy] = useState(false)
  const isBlank = !text.trim()
  const offered = offeredTags(tags)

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
    setBusy(true)
    try {
      await saveProfile({ interestTags: [...tags, tag] })
      setText('')
      await onAdded()
    } catch {
      notify('Не удалось добавить', 'Проверьте сеть и попробуйте ещё раз.')
    }
    setBusy(false)
  }

  return (
    <View style={styles.block}>
      <View style={styles.row}>
        <TextField
          autoFocus
          accessibilityLabel="Новый интерес"
          placeholder="Например: велосипед"
          autoCapitalize="none"
          returnKeyType="done"
          maxLength={INTEREST_TAG_MAX}
          value={text}
          onChangeText={setText}
          onSubmitEditing={() => add(text)}
          containerStyle={styles.field}
        />
        <RoundButton icon="plus" label="Добавить интерес" disabled={isBlank || busy} onPress={() => add(text)} />
      </View>
      {isBlank && offered.length > 0 && <Chips options={offered} selected={[]} onToggle={add} />}
    </View>
  )
}

const styles = StyleSheet.create({
  block: { gap: 14, paddingTop: 6, paddingBottom: 18 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  field: { flex: 1 },
})
