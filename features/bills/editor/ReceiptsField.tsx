/** The receipt photos of the form, and the two ways to add one. */
import { Image } from 'expo-image'
import { ScrollView, StyleSheet, View } from 'react-native'

import { RoundButton } from '@/ui/buttons/RoundButton'
import { TextLink } from '@/ui/buttons/TextLink'
import { Icon } from '@/ui/icons/Icon'
import { RemoteImage } from '@/ui/photos/RemoteImage'
import { Pressable } from '@/ui/Pressable'
import { PhotoCount } from '@/ui/states/Spoken'
import { Text } from '@/ui/Text'
import { DIMMED, outlinedCard, TEXT, themedStyles, useTheme } from '@/ui/theme'

/**
 * A tile may have both addresses. The local file wins, so a photo added here keeps its picture
 * when its link arrives and isn't fetched again.
 */
export interface ReceiptTile {
  key: string
  /** The public link, once the photo has one. */
  url?: string
  /** The local file of a photo that was added here. */
  uri?: string
  /**
   * Marks the tile as busy, and dims it if it is drawn from a local file.
   */
  loading?: boolean
  /** It can't be removed for now. */
  locked?: boolean
}

export interface ReceiptsFieldProps {
  receipts: ReceiptTile[]
  /**
   * Blocks adding, by camera or from the gallery. Removing doesn't depend on it: that is decided
   * for each tile by locked.
   */
  receiptBusy: boolean
  onShoot: () => void
  onPick: () => void
  onRemoveReceipt: (key: string) => void
}

/**
 * Without photos, the dashed zone opens the camera. From the first photo on, the strip takes its
 * place and the link «Ещё фото» calls the same onShoot, so there is one way to the camera at a
 * time. The gallery link stays in both cases.
 */
export function ReceiptsField({ receipts, receiptBusy, onShoot, onPick, onRemoveReceipt }: ReceiptsFieldProps) {
  const styles = useStyles()
  const { ink } = useTheme()
  // Serves as both the visible text and the spoken label of the zone, so the two can't drift
  // apart.
  const zoneLabel = receiptBusy ? 'Загрузка…' : 'Сфотографировать чек'
  return (
    <View style={styles.field}>
      {receipts.length === 0 ? (
        <Pressable
          label={zoneLabel}
          disabled={receiptBusy}
          onPress={onShoot}
          style={({ pressed }) => [styles.zone, pressed && DIMMED]}
        >
          <Icon name="camera" color={ink} />
          <Text style={styles.zoneLabel}>{zoneLabel}</Text>
        </Pressable>
      ) : (
        <ScrollView horizontal keyboardShouldPersistTaps="handled" contentContainerStyle={styles.strip}>
          {receipts.map(tile => (
            <Thumbnail key={tile.key} tile={tile} onRemove={() => onRemoveReceipt(tile.key)} />
          ))}
        </ScrollView>
      )}
      <PhotoCount of={receipts.map(({ url }) => url)} uploading={receiptBusy} />
      <View style={styles.links}>
        {receipts.length > 0 && <TextLink underlined label="Ещё фото" disabled={receiptBusy} onPress={onShoot} />}
        <TextLink underlined label="Из галереи" disabled={receiptBusy} onPress={onPick} />
      </View>
    </View>
  )
}

/**
 * Draws the local file if there is one, cached in memory only because it is on the device already,
 * and otherwise the public photo.
 */
function Thumbnail({ tile, onRemove }: { tile: ReceiptTile; onRemove: () => void }) {
  const styles = useStyles()
  // The button is a sibling of the dimmed photo, not its child: opacity passes down to children,
  // and the button would fade to 0.4 as well.
  return (
    <View aria-busy={tile.loading}>
      {tile.uri ? (
        <View style={[styles.photo, tile.loading && styles.uploading]}>
          <Image source={tile.uri} cachePolicy="memory" accessibilityLabel="" style={StyleSheet.absoluteFill} />
        </View>
      ) : (
        <RemoteImage publicUrl={tile.url} thumbWidth={384} style={styles.photo} />
      )}
      <RoundButton
        icon="close"
        iconSize={14}
        label="Убрать фото чека"
        disabled={tile.locked}
        onPress={onRemove}
        style={styles.remove}
      />
    </View>
  )
}

/**
 * A local image fills its frame absolutely and gives it no size of its own, so the width and
 * height in photo are what keep the tile open.
 */
const useStyles = themedStyles(theme => ({
  field: { gap: 14, marginTop: 6 },
  zone: {
    ...outlinedCard(theme),
    minHeight: 96,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    borderStyle: 'dashed',
  },
  zoneLabel: TEXT.strong(theme),
  strip: { gap: 10 },
  photo: { ...outlinedCard(theme), width: 120, height: 120, overflow: 'hidden' },
  uploading: { opacity: 0.4 },
  remove: { position: 'absolute', top: 6, right: 6, width: 28, height: 28, boxShadow: [] },
  links: { flexDirection: 'row', justifyContent: 'center', gap: 28 },
}))
