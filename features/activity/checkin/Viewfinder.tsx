import { type BarcodeScanningResult, CameraView } from 'expo-camera'
import { StyleSheet, View } from 'react-native'

import { useLatest } from '@/lib/async/useLatest'
import { Text } from '@/ui/Text'
import { lightTheme, outlinedCard, SHAPE, TEXT, themedStyles } from '@/ui/theme'

interface Props {
  /** What has become of the last code, if it did not check anybody in. */
  caption?: string
  onCode: (code: string) => void
}

/** The camera's picture, reading QR codes. */
export function Viewfinder({ caption = 'Камера работает — следующий код', onCode }: Props) {
  const styles = useStyles()
  // In a browser the camera keeps the first listener that it was given.
  const onScanned = useLatest(({ data }: BarcodeScanningResult) => onCode(data))
  return (
    <View style={styles.frame}>
      <CameraView
        testID="checkin-camera"
        barcodeScannerSettings={{ barcodeTypes: ['qr'] }}
        onBarcodeScanned={onScanned}
        style={StyleSheet.absoluteFill}
      />
      <View style={styles.aim} />
      <Text aria-live="polite" style={styles.caption}>
        {caption}
      </Text>
    </View>
  )
}

// What lies over the picture is white on black in both themes.
const { bg: WHITE, ink: BLACK } = lightTheme

const useStyles = themedStyles(theme => ({
  frame: {
    ...outlinedCard(theme),
    height: 300,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    backgroundColor: BLACK,
  },
  aim: { width: 120, height: 120, borderRadius: SHAPE.radiusCard, borderWidth: 3, borderColor: WHITE },
  caption: {
    ...TEXT.label(theme),
    position: 'absolute',
    right: 0,
    bottom: 0,
    left: 0,
    padding: 10,
    textAlign: 'center',
    color: WHITE,
    backgroundColor: BLACK,
  },
}))
