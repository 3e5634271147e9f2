/*
 * Lays out the check-in while it is open and passes what happens on to `checkin`, which holds the
 * people, the marks and the saving. `useScanner` decides between the two modes: with the camera
 * on, codes go to `checkin.onBarcode` and the faces are only a row to look at; otherwise a tap in
 * the grid toggles a mark. When access to the camera is needed, a card asking for it joins the
 * grid.
 */
import { useRef } from 'react'
import { type ScrollView, View } from 'react-native'

import { firstNameOf } from '@/lib/text/format'
import { namesApart } from '@/lib/text/namesApart'
import { Button } from '@/ui/buttons/Button'
import { PaperCard } from '@/ui/cards/PaperCard'
import { FaceGrid } from '@/ui/faces/FaceGrid'
import { FaceRow } from '@/ui/faces/FaceRow'
import { Icon } from '@/ui/icons/Icon'
import { BottomBar } from '@/ui/screen/BottomBar'
import { ScrollBody } from '@/ui/screen/ScrollBody'
import { SideScroll } from '@/ui/screen/SideScroll'
import { FailedRow } from '@/ui/states/FailedRow'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles, useTheme } from '@/ui/theme'

import { ArrivalHeading } from './ArrivalHeading'
import { CameraAccessCard } from './CameraAccessCard'
import { faceCaption, newcomerOf } from './checkinRules'
import type { CheckinState } from './useCheckin'
import { useScanner } from './useScanner'
import { Viewfinder } from './Viewfinder'

interface Props {
  checkin: CheckinState
  kicker: string
  onDone: () => Promise<void>
}

/** The open check-in: faces to tap, or the camera with a row of them above it. */
export function DoorView({ checkin, kicker, onDone }: Props) {
  const styles = useStyles()
  const { ink } = useTheme()
  const scanner = useScanner()
  // Held for one purpose: scrolling down to the camera card once the content has grown.
  const body = useRef<ScrollView>(null)
  const { activity, people, presentIds, circleIds } = checkin
  // Undefined until the activity has loaded; until then no face is captioned as the host.
  const hostId = activity?.host.id
  const newcomer = newcomerOf(people, presentIds, hostId)

  // Built from all the names at once, since how far one can be shortened depends on the others in
  // the list.
  const shorten = namesApart(people.map(({ name }) => name))
  // `presentIds` is the one source for the caption, the spoken state, the tick and the fading, so
  // a toggle or a scan changes them together. Somebody present gets «на месте», confirmed and not
  // faded; anybody else gets the reverse.
  const faces = people.map(({ id, name, initials, avatarUrl, firstTimer }) => {
    const present = presentIds.has(id)
    const caption = faceCaption({ isHost: id === hostId, inCircle: circleIds.includes(id), firstTimer, present })
    const state = present ? 'на месте' : 'ещё нет'
    return { id, name: shorten(name), initials, avatarUrl, caption, state, confirmed: present, faded: !present }
  })

  // The scan button appears only when the camera is neither on nor asking for access. While the
  // card asks, «Готово» steps back to the secondary look, leaving the card's own button as the
  // main one. Its label counts the marks, as in «Готово — нас было 5», but stays bare with an
  // empty list, where a number would mean nothing.
  return (
    <>
      <ScrollBody
        ref={body}
        // Under many faces the card would come up out of sight.
        onContentSizeChange={() => scanner.needsAccess && body.current?.scrollToEnd()}
        style={styles.body}
      >
        <ArrivalHeading
          kicker={kicker}
          people={people}
          presentCount={presentIds.size}
          arrival={scanner.isOn ? checkin.lastArrival : undefined}
        />
        {checkin.failed && <FailedRow text="Список гостей не загрузился" onRetry={checkin.reload} />}
        {scanner.isOn ? (
          <SideScroll label="Кто на месте">
            <FaceRow faces={faces} size={32} align="start" />
          </SideScroll>
        ) : (
          <View style={styles.grid}>
            <FaceGrid faces={faces} on={presentIds} onToggle={checkin.toggle} />
            <Text style={styles.hint}>Нажмите на лицо, чтобы отметить вручную</Text>
          </View>
        )}
        {newcomer && (
          <PaperCard style={styles.newcomer}>
            <Text style={styles.name}>впервые: {firstNameOf(newcomer.name)}</Text>
            <Text style={styles.note}>Познакомьте новичка со всеми</Text>
          </PaperCard>
        )}
        {scanner.needsAccess && <CameraAccessCard onAllow={scanner.allow} onGiveUp={scanner.giveUp} />}
        {scanner.isOn && <Viewfinder caption={checkin.scanCaption} onCode={checkin.onBarcode} />}
      </ScrollBody>

      <BottomBar>
        {!scanner.isOn && !scanner.needsAccess && (
          <Button
            variant="secondary"
            label="Сканировать QR"
            left={<Icon name="scanQr" size={20} color={ink} />}
            onPress={scanner.openScanner}
          />
        )}
        <Button
          variant={scanner.needsAccess ? 'secondary' : 'primary'}
          label={people.length > 0 ? `Готово — нас было ${presentIds.size}` : 'Готово'}
          loading={checkin.saving}
          onPress={onDone}
        />
      </BottomBar>
    </>
  )
}

const useStyles = themedStyles(theme => ({
  body: { gap: 18, paddingTop: 20 },
  grid: { gap: 14 },
  hint: { ...TEXT.hint(theme), textAlign: 'center' },
  newcomer: { gap: 2 },
  name: TEXT.strong(theme),
  note: TEXT.note(theme),
}))
