/*
 * Puts the way back on the left and up to two round buttons on the right, below the device's
 * status area. What appears is decided by the props: a handler that is left out takes its button
 * with it.
 */
import { StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { BackButton } from '@/ui/buttons/BackButton'
import { RoundButton } from '@/ui/buttons/RoundButton'
import type { IconName } from '@/ui/icons/Icon'
import { goBack } from '@/ui/screen/goBack'

export interface TopBarProps {
  /** Beside a list there is nothing to go back to. */
  asPane?: boolean
  /**
   * PageTopBar passes undefined here when a link would open nothing, and the button goes.
   */
  onShare?: () => void
  shareLabel?: string
  onMore?: () => void
  moreLabel?: string
  /**
   * Replaces the usual icon, and is drawn at 22 instead of 24.
   */
  moreIcon?: IconName
}

/** The bar over every view of the activity's page. */
export function TopBar({
  asPane = false,
  onShare,
  shareLabel = 'Поделиться',
  onMore,
  moreLabel = 'Ещё',
  moreIcon,
}: TopBarProps) {
  const { top } = useSafeAreaInsets()
  return (
    <View style={[styles.bar, { paddingTop: top + 6 }]}>
      {!asPane && <BackButton onPress={goBack} />}
      <View style={styles.right}>
        {onShare && <RoundButton icon="share" label={shareLabel} onPress={onShare} />}
        {onMore && (
          <RoundButton icon={moreIcon ?? 'more'} iconSize={moreIcon ? 22 : 24} label={moreLabel} onPress={onMore} />
        )}
      </View>
    </View>
  )
}

/**
 * The right side stays in place even when empty: its minHeight of 40 keeps the bar from collapsing
 * in a pane without buttons.
 */
const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 20,
    paddingBottom: 10,
  },
  right: { flex: 1, minHeight: 40, flexDirection: 'row', justifyContent: 'flex-end', gap: 10 },
})
