/** A member in the list, and the question that takes the row's place before they are removed. */
import { View } from 'react-native'

import { ROLE_TITLE } from '@/features/team/roleTitles'
import { openProfile } from '@/lib/people/person'
import type { CommunityMember, CommunityRole } from '@/lib/records'
import { IconButton } from '@/ui/buttons/IconButton'
import { TextLink } from '@/ui/buttons/TextLink'
import { PersonLine } from '@/ui/faces/PersonLine'
import { SlideToConfirm } from '@/ui/gestures/SlideToConfirm'
import { Text } from '@/ui/Text'
import { outlinedCard, TEXT, themedStyles } from '@/ui/theme'

/**
 * Partial, so a role without an entry gives undefined and the line gets no detail. `ROLE_TITLE` is
 * spread last: a title for `owner` there would win over the one written here.
 */
const COMMUNITY_ROLE_TITLE: Partial<Record<CommunityRole, string>> = { owner: 'Создатель', ...ROLE_TITLE }

/**
 * The row and its cross are separate targets: the row opens the profile, the cross only hands the
 * id to `onRemove`. Nothing is asked or sent from here, so the caller has to put the question
 * first. Without `onRemove` no cross is drawn.
 */
export function MemberRow({ member, onRemove }: { member: CommunityMember; onRemove?: (id: string) => void }) {
  const styles = useStyles()
  const { id, name, communityRole } = member
  return (
    <PersonLine
      person={member}
      size={40}
      detail={COMMUNITY_ROLE_TITLE[communityRole]}
      onPress={() => openProfile(id)}
      action={
        onRemove && (
          <IconButton
            icon="close"
            size={18}
            label={`Убрать ${name} из сообщества`}
            onPress={() => onRemove(id)}
            style={styles.remove}
          />
        )
      }
    />
  )
}

interface QuestionProps {
  name: string
  busy: boolean
  onConfirm: () => void
  onCancel: () => void
}

/**
 * Holds no state of its own: the caller shows it, sets `busy` and takes it away again. `busy`
 * locks the slider against a second removal but not the cancel link, so `onCancel` may arrive
 * while a removal is under way.
 */
export function RemovalQuestion({ name, busy, onConfirm, onCancel }: QuestionProps) {
  const styles = useStyles()
  return (
    <View style={styles.question}>
      <Text role="alert" style={styles.title}>
        Убрать из сообщества?
      </Text>
      <Text style={styles.note}>
        {`${name} перестанет видеть чат и встречи. Вернуться можно будет, только если вы снова добавите этого человека.`}
      </Text>
      <SlideToConfirm label="Сдвиньте, чтобы убрать" disabled={busy} onConfirm={onConfirm} />
      <TextLink label="Отмена" onPress={onCancel} style={styles.cancel} />
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  remove: { padding: 8 },
  question: { ...outlinedCard(theme), gap: 12, marginVertical: 6, padding: 16 },
  title: TEXT.title(theme),
  note: TEXT.note(theme),
  cancel: { alignSelf: 'center' },
}))
