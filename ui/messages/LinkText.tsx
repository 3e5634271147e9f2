/** A text that somebody has written, with its web links open to a tap. */
import { Platform, type StyleProp, type TextStyle, type ViewStyle } from 'react-native'

import { askChoice } from '@/lib/device/dialogs/askUser'
import { openLink } from '@/lib/device/links/openLink'
import { copyText } from '@/lib/device/sharing/copyText'
import { isLinkable, URL_RE, withScheme } from '@/lib/text/links'

import { Pressable } from '../Pressable'
import { Text } from '../Text'
import { Fonts, useTheme } from '../theme'
import { notify } from '../toast/toast'

interface Props {
  text: string
  style?: StyleProp<TextStyle>
  linkColor?: string
  numberOfLines?: number
  /** Of a link, in place of the question what to do with it. */
  onLongPress?: () => void
}

const open = (link: string) => openLink(withScheme(link)).catch(() => notify('Не удалось открыть ссылку'))

async function askAbout(link: string): Promise<void> {
  const act = await askChoice<(link: string) => unknown>({
    title: link,
    choices: [
      { label: 'Открыть', value: open },
      { label: 'Копировать', value: copyText },
    ],
  })
  act?.(link)
}

export function LinkText({ text, style, linkColor, numberOfLines, onLongPress }: Props) {
  const { primary } = useTheme()
  return (
    <Text style={style} numberOfLines={numberOfLines}>
      {text.split(URL_RE).map((piece, index) => {
        if (!isLinkable(piece)) return piece
        const hold = onLongPress ?? (() => void askAbout(piece))
        return <Link key={index} link={piece} color={linkColor ?? primary} onLongPress={hold} />
      })}
    </Text>
  )
}

const INLINE = { display: 'inline', outlineOffset: 2 } as unknown as ViewStyle

function Link({ link, color, onLongPress }: { link: string; color: string; onLongPress: () => void }) {
  const look: TextStyle = { fontFamily: Fonts.semiBold, textDecorationLine: 'underline', color }
  const presses = { role: 'link', onPress: () => void open(link), onLongPress: () => onLongPress() } as const
  // A browser's texts know neither the long press nor the keyboard; a phone's views don't break into lines.
  return Platform.OS === 'web' ? (
    <Pressable {...presses} label={link} style={[INLINE, { outlineColor: color }]}>
      <Text style={look}>{link}</Text>
    </Pressable>
  ) : (
    <Text {...presses} style={look}>
      {link}
    </Text>
  )
}
