/*
 * Draws the nickname, gender, birth date and area of the profile form without any state of its
 * own. An edit goes up through onChange as a partial form and comes back in form. The nickname is
 * passed on just as typed, and its status is worked out by the caller. The birth date goes through
 * maskDate at each keystroke, so the form holds the masked text and not the raw digits.
 */
import { View } from 'react-native'

import { maskDate } from '@/lib/account/birthDate'
import type { NicknameStatus } from '@/lib/account/nicknameCheck'
import { GENDER_OPTIONS } from '@/lib/account/profile'
import { AreaFields } from '@/ui/fields/AreaFields'
import { NicknameHint } from '@/ui/fields/NicknameHint'
import { TextField } from '@/ui/fields/TextField'
import { Pill } from '@/ui/pills/Pill'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import type { ProfileForm } from './profileForm'

interface Props {
  form: ProfileForm
  nicknameStatus: NicknameStatus
  /**
   * The receiver has to merge these fields into what it holds: a press on a gender sends { gender
   * } alone and says nothing of the rest.
   */
  onChange: (fields: Partial<ProfileForm>) => void
}

/** What is seldom changed, and folded away for that. */
export function MoreFields({ form, nicknameStatus, onChange }: Props) {
  const styles = useStyles()
  return (
    <>
      <View>
        <TextField
          label="Никнейм"
          placeholder="@nickname"
          autoCapitalize="none"
          autoCorrect={false}
          value={form.nickname}
          onChangeText={nickname => onChange({ nickname })}
        />
        <NicknameHint status={nicknameStatus} />
      </View>
      <View role="group" aria-label="Пол" style={styles.field}>
        <Text style={styles.label}>Пол</Text>
        <View style={styles.genders}>
          {GENDER_OPTIONS.map(({ key, label }) => (
            <Pill key={key} label={label} selected={key === form.gender} onPress={() => onChange({ gender: key })} />
          ))}
        </View>
      </View>
      <TextField
        label="Дата рождения"
        placeholder="ДД-ММ-ГГГГ"
        keyboardType="number-pad"
        maxLength={10}
        value={form.birthDate}
        onChangeText={typed => onChange({ birthDate: maskDate(typed) })}
      />
      <AreaFields country={form.country} city={form.city} onChange={onChange} />
    </>
  )
}

const useStyles = themedStyles(theme => ({
  field: { gap: 8 },
  label: TEXT.label(theme),
  genders: { flexDirection: 'row', gap: 8 },
}))
