/*
 * Draws a small card that names who invites, the activity's title and an optional line of facts,
 * with a plain view styled as the join button. The card loads and keeps nothing: its values come
 * in as props, and only the host's name is reworked, down to the first name, before it is drawn.
 * Created shows it above the button that sends the link.
 */
import { View } from 'react-native'

import { firstNameOf } from '@/lib/text/format'
import { Avatar } from '@/ui/faces/Avatar'
import { Text } from '@/ui/Text'
import { outlinedPill, raisedCard, TEXT, themedStyles } from '@/ui/theme'

interface Props {
  hostName?: string
  initials?: string
  avatarUrl?: string | null
  /**
   * The one fact the card can't do without; it is cut after two lines.
   */
  title: string
  /** When, where and how many seats. */
  line?: string
}

/** A still picture of the invitation as a messenger will show it: nothing in it can be pressed. */
export function ChatPreviewCard({ hostName, initials, avatarUrl, title, line }: Props) {
  const styles = useStyles()
  // An empty result switches the wording from "Зовёт" with a name to "Зовёте вы", so a missing
  // host name leaves no gap.
  const firstName = firstNameOf(hostName)
  return (
    <View style={styles.preview}>
      <Text style={styles.caption}>Так увидят в чате</Text>
      <View style={styles.card}>
        <View style={styles.row}>
          <Avatar name={hostName} initials={initials} avatarUrl={avatarUrl} size={36} tone="ink" />
          <Text numberOfLines={1} style={styles.host}>
            {firstName ? `Зовёт ${firstName}` : 'Зовёте вы'}
          </Text>
        </View>
        <View style={styles.facts}>
          <Text numberOfLines={2} style={styles.title}>
            {title}
          </Text>
          {!!line && (
            <Text numberOfLines={2} style={styles.line}>
              {line}
            </Text>
          )}
        </View>
        <View style={styles.row}>
          <Text style={styles.note}>запись по кнопке, без приложения</Text>
          <View style={styles.join}>
            <Text style={styles.joinLabel}>Пойду</Text>
          </View>
        </View>
      </View>
    </View>
  )
}

/**
 * Both host and note take the free width of their rows: a long name is cut to one line beside the
 * avatar, and the pill keeps its natural width. Values written after a spread override those of
 * the theme.
 */
const useStyles = themedStyles(theme => ({
  preview: { gap: 8 },
  caption: TEXT.hint(theme),
  card: { ...raisedCard(theme), gap: 12, padding: 16, borderRadius: 20 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  host: { ...TEXT.strong(theme), flex: 1 },
  facts: { gap: 2 },
  title: TEXT.cardTitle(theme),
  line: TEXT.detail(theme),
  note: { ...TEXT.caption(theme), flex: 1 },
  join: { ...outlinedPill(theme), paddingVertical: 7, paddingHorizontal: 16 },
  joinLabel: TEXT.label(theme),
}))
