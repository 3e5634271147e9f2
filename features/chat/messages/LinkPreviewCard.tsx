/*
 * Draws a link's preview as a pressable card: an image if there is one, then the site, title and
 * description, leaving out whichever is empty. A press opens the address, and a long press opens
 * the same menu as the rest of the bubble.
 */
import { View } from 'react-native'

import { openLink } from '@/lib/device/links/openLink'
import type { LinkPreview } from '@/lib/records'
import { withScheme } from '@/lib/text/links'
import { holdForMenu } from '@/ui/gestures/holdForMenu'
import { RemoteImage } from '@/ui/photos/RemoteImage'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

interface Props {
  preview: LinkPreview
  /** That of the bubble's text. */
  color: string
  onMenu: () => void
}

/** What the page behind a message's link says of itself. */
export function LinkPreviewCard({ preview: { url, imageUrl, siteName, title, description }, color, onMenu }: Props) {
  const styles = useStyles()
  // The line limit also serves as the React key below, so the three limits must stay different
  // from one another.
  const lines = [
    { text: siteName, most: 1, style: styles.site },
    { text: title, most: 2, style: styles.title },
    { text: description, most: 3, style: styles.description },
  ]
  // Without a title the address itself is spoken. A link that fails to open is passed over
  // silently, as the empty catch keeps the rejection from going unhandled. The image's fallback is
  // an empty box in the same style, 120 high.
  return (
    <Pressable
      {...holdForMenu(onMenu)}
      role="link"
      label={title || url}
      onPress={() => openLink(withScheme(url)).catch(() => {})}
      style={[styles.card, { borderLeftColor: color, outlineColor: color }]}
    >
      {!!imageUrl && (
        <RemoteImage
          publicUrl={imageUrl}
          thumbWidth={768}
          style={styles.image}
          fallback={<View style={styles.image} />}
        />
      )}
      {lines.map(
        ({ text, most, style }) =>
          !!text && (
            <Text key={most} numberOfLines={most} style={[style, { color }]}>
              {text}
            </Text>
          ),
      )}
    </Pressable>
  )
}

const useStyles = themedStyles(theme => ({
  card: { gap: 2, marginBottom: 4, paddingLeft: 8, borderLeftWidth: 3, outlineOffset: 2 },
  image: { minWidth: 180, height: 120, marginBottom: 2, borderRadius: 10, backgroundColor: theme.panel },
  site: { ...TEXT.caption(theme), opacity: 0.8 },
  title: TEXT.label(theme),
  description: { ...TEXT.hint(theme), opacity: 0.8 },
}))
