/*
 * Sets how many people can come, who is invited and who helps. The seat buttons get the form's
 * `change` and a step of -1 or 1, and the count between them shows the result. `stored` decides
 * the rest: without it the invitees field appears, with it that field is left out.
 */
import { View } from 'react-native'

import { HelperPicker } from '@/features/team/HelperPicker'
import { useAuth } from '@/lib/account/session'
import { isHostOf, nounsOf } from '@/lib/activities/rules'
import { fieldBox } from '@/ui/fields/InputFrame'
import { Icon } from '@/ui/icons/Icon'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles, useTheme } from '@/ui/theme'

import { Field } from '../fields/Field'
import { SeatsButton } from '../fields/SeatsButton'
import type { Fields } from '../form/activityForm'
import { NO_SEAT_LIMIT } from '../form/choices'
import { InviteesField, type InviteesFieldProps } from './InviteesField'

type Props = Fields<'type' | 'stored' | 'capacity' | 'helpers'> & InviteesFieldProps

export function StepPeople(props: Props) {
  const { type, stored, capacity, helpers, change } = props
  const styles = useStyles()
  const { ink } = useTheme()
  const userId = useAuth().user?.id
  // Without a stored activity there is no host to compare with, so whoever fills in the form may
  // appoint helpers. With one, the signed-in user must pass isHostOf, or the whole field is
  // hidden.
  const appointsHelpers = !stored || isHostOf(stored, userId)
  // A null or zero capacity reads as NO_SEAT_LIMIT, not as «0 чел.». The polite live region lets a
  // screen reader speak the new count after a seat button is pressed.
  return (
    <>
      <Field label="Сколько человек">
        <View style={styles.seats}>
          <Icon name="user" size={18} color={ink} />
          <Text aria-live="polite" style={styles.count}>
            {capacity ? `${capacity} чел.` : NO_SEAT_LIMIT}
          </Text>
          <SeatsButton step={-1} size={34} change={change} />
          <SeatsButton step={1} size={34} change={change} />
        </View>
      </Field>
      {!stored && <InviteesField {...props} />}
      {appointsHelpers && (
        <Field label="Команда">
          <HelperPicker value={helpers} onChange={team => change({ helpers: team })} what={nounsOf(type).accusative} />
        </Field>
      )}
    </>
  )
}

const useStyles = themedStyles(theme => ({
  seats: { ...fieldBox(theme), height: 60 },
  count: { ...TEXT.plain(theme), flex: 1 },
}))
