/*
 * Shows whether the viewer's own position is visible to the others and offers the ways on from
 * there. The card changes nothing itself: both buttons open routes, and the one for sharing goes
 * through the consent screen first. Whether the card appears at all is settled by `PhaseBlocks`.
 */
import { useRouter } from 'expo-router'
import { View } from 'react-native'

import type { Activity } from '@/lib/records'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'

import { NoteCard, NoteText } from './NoteCard'

/** Leads to the map on which the participants see each other. */
export function LiveMapCard({ activity }: { activity: Activity }) {
  const router = useRouter()
  // Without `trackingHours` the consent screen is given 24 hours. A missing `mySharing` counts as
  // not sharing, so the button that offers it is shown.
  const { id, title, mySharing, trackingHours = 24 } = activity
  return (
    <NoteCard title="Участники на карте">
      <NoteText>
        {mySharing
          ? 'Вы показываете своё положение участникам. Выключить можно на карте.'
          : 'Участники видят друг друга на карте. Своё положение вы пока не показываете.'}
      </NoteText>
      <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 10, marginTop: 6 }}>
        <SecondaryAction
          share
          label="Смотреть, кто где"
          onPress={() => router.push({ pathname: '/activity/[id]/live-map', params: { id, title } })}
        />
        {!mySharing && (
          <PrimaryAction
            share
            label="Показывать меня"
            onPress={() =>
              router.push({ pathname: '/activity/[id]/location-consent', params: { id, title, hours: trackingHours } })
            }
          />
        )}
      </View>
    </NoteCard>
  )
}
