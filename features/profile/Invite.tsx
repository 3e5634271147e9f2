/** The user's own link into the app: to copy, or to send with a ready text. */
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { RowButton } from '@/ui/buttons/RowButton'
import { PaperCard } from '@/ui/cards/PaperCard'
import { PressableCard } from '@/ui/cards/PressableCard'
import { Section } from '@/ui/cards/Section'
import { PersonLine } from '@/ui/faces/PersonLine'
import { Header } from '@/ui/screen/Header'
import { Screen } from '@/ui/screen/Screen'
import { ScrollBody } from '@/ui/screen/ScrollBody'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { shownLink } from './invite/invitation'
import { useInvitation } from './invite/useInvitation'

/**
 * The message card and each person's button are given the same share, and nothing about the person
 * goes with it. The name is used only in the spoken label, which tells apart buttons that all read
 * «Позвать».
 */
export function Invite() {
  const styles = useStyles()
  // A missing link and hasNoLink are separate signals. Without a link the card shows just «…», and
  // the alert appears only when hasNoLink is set, so a link still on its way is not reported as a
  // failure.
  const { link, hasNoLink, faces, text, copy, share } = useInvitation()
  // With no faces the whole section goes, its title included. The comparison with 0 gives a
  // boolean; the bare length would leave a 0 among the children, and React draws that.
  return (
    <Screen header={<Header title="Позвать друзей" />}>
      <ScrollBody style={styles.content}>
        <PaperCard>
          <Text style={styles.label}>Ваша личная ссылка</Text>
          <Text numberOfLines={2} style={styles.link}>
            {link ? shownLink(link) : '…'}
          </Text>
          <PrimaryAction size="lg" label="Скопировать" onPress={copy} />
          {hasNoLink && (
            <Text role="alert" style={styles.failure}>
              Ссылку взять не получилось — проверьте связь и вернитесь на экран.
            </Text>
          )}
        </PaperCard>
        <Section title="Что увидят друзья">
          <PressableCard label="Отправить текст с ссылкой" onPress={share} style={styles.message}>
            <Text style={styles.text}>{text}</Text>
          </PressableCard>
        </Section>
        {faces.length > 0 && (
          <Section title="Из вашего круга">
            {faces.map(person => (
              <PersonLine
                key={person.id}
                person={person}
                size={40}
                tone="ink"
                action={<RowButton label="Позвать" spoken={`Позвать: ${person.name}`} onPress={share} />}
                style={styles.person}
              />
            ))}
          </Section>
        )}
      </ScrollBody>
    </Screen>
  )
}

/**
 * Where a text style gets a margin, the theme's style is spread first, so that the margin written
 * here wins over one that the theme might set.
 */
const useStyles = themedStyles(theme => ({
  content: { gap: 16 },
  label: TEXT.detail(theme),
  link: { ...TEXT.stateTitle(theme), marginBottom: 6 },
  failure: { ...TEXT.hint(theme), marginTop: 6 },
  message: { padding: 16 },
  text: TEXT.paragraph(theme),
  person: { paddingVertical: 2 },
}))
