/*
 * Draws a link preview as one pressable card with the site name, title, description and picture,
 * each only if there is one. The address of a picture that failed is kept in state and compared on
 * each render, which hides that picture and no other.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { openLink } from '@/lib/device/links/openLink'
import type { LinkPreview } from '@/lib/records'
import { holdForMenu } from '@/ui/gestures/holdForMenu'
import { Icon } from '@/ui/icons/Icon'
import { RemoteImage } from '@/ui/photos/RemoteImage'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { DIMMED, SHAPE, TEXT, themedStyles } from '@/ui/theme'

import { HOLD_MS, isVideoLink } from './postRules'

/** What the page behind a post's link says of itself. */
export function LinkCard({ preview, onLongPress }: { preview: LinkPreview; onLongPress?: () => void }) {
  const styles = useStyles()
  const { url, siteName, title, description, imageUrl } = preview
  // Not a flag: a list reuses the card for other posts.
  const [failedUrl, setFailedUrl] = useState<string>()
  // Without `onLongPress` the spread adds nothing, so the card has no hold of its own. A card
  // without a title gets the address as its label, so that it isn't left nameless. A failed
  // `openLink` is swallowed here: it would otherwise become an unhandled rejection, and this card
  // shows no message about it.
  return (
    <Pressable
      {...(onLongPress && holdForMenu(onLongPress, HOLD_MS))}
      role="link"
      label={title ? null : url}
      onPress={() => openLink(url).catch(() => {})}
      style={({ pressed }) => [styles.card, pressed && DIMMED]}
    >
      {!!siteName && (
        <Text numberOfLines={1} style={styles.small}>
          {siteName}
        </Text>
      )}
      {!!title && (
        <Text numberOfLines={2} style={styles.title}>
          {title}
        </Text>
      )}
      {!!description && (
        <Text numberOfLines={4} style={styles.small}>
          {description}
        </Text>
      )}
      {!!imageUrl && imageUrl !== failedUrl && (
        <View testID="link-picture" style={styles.picture}>
          <RemoteImage
            publicUrl={imageUrl}
            style={StyleSheet.absoluteFill}
            fallback={<View />}
            onFail={() => setFailedUrl(imageUrl)}
          />
          {isVideoLink(url) && (
            <View style={styles.play}>
              <Icon name="play" size={20} color="#FFFFFF" fill />
            </View>
          )}
        </View>
      )}
    </Pressable>
  )
}

/**
 * `aspectRatio` sets the picture's height from its width before the image arrives, so nothing
 * below jumps when it does: 320 wide gives 180 high. The image fills the frame absolutely and
 * takes no part in the layout, which leaves the play mark alone to be centred over it.
 */
const useStyles = themedStyles(theme => ({
  card: { gap: 2, paddingLeft: 10, borderLeftWidth: 3, borderLeftColor: theme.ink },
  small: TEXT.hint(theme),
  title: TEXT.strong(theme),
  picture: {
    aspectRatio: 16 / 9,
    alignItems: 'center',
    justifyContent: 'center',
    marginTop: 6,
    borderRadius: 10,
    overflow: 'hidden',
    backgroundColor: theme.panel,
  },
  play: { padding: 16, borderRadius: SHAPE.radiusPill, backgroundColor: 'rgba(0,0,0,0.5)' },
}))
