/** Offers a newer version of the app, once for each start. */
import { useEffect, useRef, useState } from 'react'
import { Modal, ScrollView, View } from 'react-native'

import { useLoad } from '@/lib/async/useLoad'
import { Button } from '@/ui/buttons/Button'
import { CONTENT_MAX_W } from '@/ui/screen/layout'
import { Text } from '@/ui/Text'
import { Fonts, hardShadow, outlinedPill, SHAPE, TEXT, themedStyles, Type } from '@/ui/theme'

import { checkAndroidUpdate, downloadAndInstall, type RunningUpdate, type UpdateOffer } from './appUpdate'

export function AppUpdatePrompt() {
  const { data: offer = null, set: setOffer } = useLoad(() => checkAndroidUpdate(), [])
  return offer && <UpdateDialog offer={offer} onClose={() => setOffer(null)} />
}

/** A progress of null: the size isn't known. */
type Phase = { name: 'asking' } | { name: 'downloading'; progress: number | null } | { name: 'failed' }

interface Props {
  offer: UpdateOffer
  onClose: () => void
}

function UpdateDialog({ offer, onClose }: Props) {
  const styles = useStyles()
  const [phase, setPhase] = useState<Phase>({ name: 'asking' })
  const running = useRef<RunningUpdate>(undefined)
  useEffect(() => () => running.current?.cancel(), [])

  const start = () => {
    setPhase({ name: 'downloading', progress: null })
    running.current = downloadAndInstall(offer, progress => setPhase({ name: 'downloading', progress }))
    running.current.done.then(
      isStarted => {
        if (isStarted) onClose()
      },
      () => setPhase({ name: 'failed' }),
    )
  }
  return (
    <Modal
      visible
      transparent
      animationType="fade"
      statusBarTranslucent
      navigationBarTranslucent
      onRequestClose={onClose}
    >
      <View style={styles.backdrop}>
        <View role="dialog" aria-label="Есть новая версия" style={styles.card}>
          <View style={styles.head}>
            <Text role="heading" style={styles.title}>
              Есть новая версия
            </Text>
            {!!offer.versionName && <Text style={styles.version}>{offer.versionName}</Text>}
          </View>
          <View style={styles.body}>
            {phase.name === 'asking' && (
              <>
                <ScrollView style={styles.notes}>
                  <Text style={styles.text}>
                    {offer.notes ?? 'Обновление скачается и установится — приложение закроется на минуту.'}
                  </Text>
                </ScrollView>
                <Button label="Обновить" onPress={start} />
                <Button variant="secondary" label="Позже" onPress={onClose} />
              </>
            )}
            {phase.name === 'downloading' && (
              <>
                <Progress progress={phase.progress} />
                <Button variant="secondary" label="Отмена" onPress={onClose} />
              </>
            )}
            {phase.name === 'failed' && (
              <>
                <Text role="alert" style={styles.text}>
                  Не удалось скачать обновление. Можно попробовать ещё раз.
                </Text>
                <Button label="Ещё раз" onPress={start} />
                <Button variant="secondary" label="Позже" onPress={onClose} />
              </>
            )}
          </View>
        </View>
      </View>
    </Modal>
  )
}

function Progress({ progress }: { progress: number | null }) {
  const styles = useStyles()
  const percent = progress === null ? null : Math.round(progress * 100)
  return (
    <>
      <Text style={styles.text}>{percent === null ? 'Скачивание…' : `Скачивание — ${percent}%`}</Text>
      <View role="progressbar" aria-valuemin={0} aria-valuemax={100} aria-valuenow={percent ?? undefined}>
        <View style={styles.track}>
          <View style={percent === null ? styles.unknown : [styles.fill, { width: `${Math.max(2, percent)}%` }]} />
        </View>
      </View>
    </>
  )
}

const useStyles = themedStyles(theme => ({
  backdrop: {
    flex: 1,
    justifyContent: 'center',
    paddingVertical: 60,
    paddingHorizontal: 16,
    backgroundColor: 'rgba(16,16,16,0.42)',
  },
  card: {
    flexShrink: 1,
    width: '100%',
    maxWidth: CONTENT_MAX_W,
    alignSelf: 'center',
    borderRadius: SHAPE.radiusSheet,
    borderWidth: SHAPE.borderWidth,
    borderColor: theme.line,
    backgroundColor: theme.surface,
    ...hardShadow(theme, SHAPE.shadow.sheet),
  },
  head: {
    gap: 2,
    paddingVertical: 14,
    paddingHorizontal: 18,
    borderTopLeftRadius: SHAPE.radiusSheet - SHAPE.borderWidth,
    borderTopRightRadius: SHAPE.radiusSheet - SHAPE.borderWidth,
    borderBottomWidth: SHAPE.borderWidth,
    borderColor: theme.line,
    backgroundColor: theme.fillStrong,
  },
  title: { ...TEXT.title(theme), color: theme.fillInk },
  version: { fontFamily: Fonts.semiBold, fontSize: Type.label, color: theme.fillInk },
  body: { flexShrink: 1, gap: 12, padding: 18 },
  notes: { flexGrow: 0 },
  text: TEXT.body(theme),
  track: { ...outlinedPill(theme), height: 12, overflow: 'hidden' },
  fill: { height: '100%', backgroundColor: theme.fillStrong },
  unknown: { height: '100%', backgroundColor: theme.muted, opacity: 0.35 },
}))
