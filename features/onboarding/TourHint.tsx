/** Shows a tour card over the screen when somebody who has passed the tour by first comes to what it explains. */
import { ScrollView, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { useLoad } from '@/lib/async/useLoad'
import { Button } from '@/ui/buttons/Button'
import { SheetLayer } from '@/ui/sheets/SheetLayer'
import { Text } from '@/ui/Text'
import { Fonts, hardShadow, SHAPE, TEXT, themedStyles, Type } from '@/ui/theme'

import { CardBullets } from './tour/CardBullets'
import { CARDS } from './tour/cards'
import { TourDemo } from './tour/TourDemo'
import { takeTourSpot, type TourSpot } from './tourHints'

export function TourHint({ spot }: { spot: TourSpot }) {
  const styles = useStyles()
  // The card keeps at least 16 from the bottom edge: an inset of 34 gives 34, an inset of 0 gives
  // 16.
  const { bottom } = useSafeAreaInsets()
  // Asking also uses the spot up, so a further visit gets no card even if this one ended early.
  // Until the answer is there `visible` is false and nothing flashes up. Closing only overwrites
  // the loaded value; there is nothing left to store.
  const { data: visible = false, set: setVisible } = useLoad(() => takeTourSpot(spot), [spot], { once: true })

  // The spot `circle` finds the card whose step is `tour-circle`. The early return stands below
  // the hooks, which have to run in the same order on every render.
  const card = CARDS.find(({ step }) => step === `tour-${spot}`)
  if (!card) return null
  const close = () => setVisible(false)
  return (
    <SheetLayer visible={visible} label={card.title} onClose={close}>
      <View style={[styles.sheet, { marginBottom: Math.max(bottom, 16) }]}>
        <ScrollView style={styles.scroll} contentContainerStyle={styles.content} alwaysBounceVertical={false}>
          <View style={styles.label}>
            <Text role="heading" style={styles.title}>
              {card.title}
            </Text>
          </View>
          <Text style={styles.subtitle}>{card.subtitle}</Text>
          <TourDemo kind={card.demo} />
          <CardBullets bullets={card.bullets} />
        </ScrollView>
        <Button label="Понятно" onPress={close} style={styles.button} />
      </View>
    </SheetLayer>
  )
}

/**
 * `sheet` may shrink and `scroll` doesn't grow: a short card is only as tall as its content, while
 * in a long one the text scrolls and the button, which lies outside the scroll view, stays in
 * reach.
 */
const useStyles = themedStyles(theme => ({
  sheet: {
    flexShrink: 1,
    marginHorizontal: 16,
    borderRadius: SHAPE.radiusSheet,
    borderWidth: SHAPE.borderWidth,
    borderColor: theme.line,
    backgroundColor: theme.surface,
    ...hardShadow(theme, SHAPE.shadow.sheet),
  },
  scroll: { flexGrow: 0 },
  content: { gap: 16, paddingTop: 20, paddingBottom: 12, paddingHorizontal: 20 },
  label: {
    alignSelf: 'flex-start',
    paddingVertical: 4,
    paddingHorizontal: 12,
    borderRadius: SHAPE.radiusField,
    backgroundColor: theme.fillStrong,
  },
  title: { fontFamily: Fonts.black, fontSize: Type.stateTitle, lineHeight: 30, color: theme.fillInk },
  subtitle: TEXT.lead(theme),
  button: { marginTop: 8, marginHorizontal: 20, marginBottom: 20 },
}))
