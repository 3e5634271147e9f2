/*
 * Shows the people chosen for an invitation as removable chips, and below them a search by user
 * name and a way to add someone by phone number. The chosen ones live in the form as two lists,
 * one of users and one of phone contacts, while the query, its results and the adding come from
 * `people`. Removal therefore goes through `change` here, but additions go through the search
 * object.
 */
import { View } from 'react-native'

import { whichPerson } from '@/lib/people/person'
import { ActionRow } from '@/ui/buttons/ActionRow'
import { toggled } from '@/ui/choices/toggled'
import { Avatar } from '@/ui/faces/Avatar'
import { PersonChip } from '@/ui/faces/PersonChip'
import { PersonLine } from '@/ui/faces/PersonLine'
import { TextField } from '@/ui/fields/TextField'
import { Icon } from '@/ui/icons/Icon'
import { PillRow } from '@/ui/pills/PillRow'
import { ChosenCount, FoundCount } from '@/ui/states/Spoken'
import { outlinedPill, themedStyles, useTheme } from '@/ui/theme'

import { Field } from '../fields/Field'
import type { Fields } from '../form/activityForm'
import type { InviteeSearch } from '../lookups/useInvitees'

/**
 * `people` must come from the same form as the two lists, or a person added through the search
 * would not turn up among the chips.
 */
export type InviteesFieldProps = Fields<'invitees' | 'phoneInvitees'> & { people: InviteeSearch }

/**
 * A chip's removal uses `toggled`: the person is in the list whenever the chip shows, so toggling
 * takes them out. Each kind of chip changes its own list and leaves the other alone. The row of
 * chips is left out altogether while both lists are empty, but the search and the phone row stay.
 */
export function InviteesField({ invitees, phoneInvitees, people, change }: InviteesFieldProps) {
  const styles = useStyles()
  const theme = useTheme()
  const { query, setQuery, results, submitQuery, addInvitee, addByPhone } = people
  return (
    <Field label="Участники">
      {invitees.length + phoneInvitees.length > 0 && (
        <PillRow>
          {invitees.map(person => (
            <PersonChip
              key={person.id}
              face={<Avatar {...person} size={24} />}
              name={person.name}
              onRemove={() => change({ invitees: toggled(invitees, person) })}
            />
          ))}
          {phoneInvitees.map(contact => (
            <PersonChip
              key={contact.id}
              face={
                <View style={styles.phone}>
                  <Icon name="phone" size={13} color={theme.fillInk} />
                </View>
              }
              name={contact.name}
              onRemove={() => change({ phoneInvitees: toggled(phoneInvitees, contact) })}
            />
          ))}
        </PillRow>
      )}
      <ChosenCount of={[...invitees, ...phoneInvitees]} />
      <TextField
        accessibilityLabel="Имя пользователя"
        placeholder="Введите имя пользователя"
        autoCapitalize="none"
        returnKeyType="done"
        left={<Icon name="userPlus" size={20} color={theme.muted} />}
        value={query}
        onChangeText={setQuery}
        onSubmitEditing={submitQuery}
      />
      <FoundCount of={results} />
      <View>
        {results.map(person => (
          <PersonLine
            key={person.id}
            person={person}
            detail={whichPerson(person)}
            size={34}
            mark={<Icon name="plus" size={20} color={theme.ink} />}
            onPress={() => addInvitee(person)}
          />
        ))}
        <ActionRow icon="phone" label="Добавить по номеру телефона" onPress={addByPhone} />
      </View>
    </Field>
  )
}

/**
 * The 24 by 24 circle matches the avatar size passed above, so chips of phone contacts line up
 * with those of users. The fill follows the spread in order to override any background that comes
 * with it.
 */
const useStyles = themedStyles(theme => ({
  phone: {
    ...outlinedPill(theme),
    width: 24,
    height: 24,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: theme.fillStrong,
  },
}))
