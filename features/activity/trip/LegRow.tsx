/*
 * Shows one leg of a trip as a plan row with two independent presses. The row itself leads to the
 * leg's page if the viewer may edit, and a paperclip opens the booking sheet if the leg has a
 * booking link. Only the sheet's visibility is kept here.
 */
import { useRouter } from 'expo-router'
import { useState } from 'react'

import { BookingSheet } from '@/features/trips/BookingSheet'
import type { TripLeg } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { LEG_EMOJI, LEG_LABEL, legWhen } from '@/lib/trips/plan'
import { Icon } from '@/ui/icons/Icon'
import { Pressable } from '@/ui/Pressable'
import { useTheme } from '@/ui/theme'

import { PlanRow } from './PlanRow'

interface Props {
  activityId: string
  leg: TripLeg
  /** Whose personal leg it is. */
  owner?: string
  canEdit: boolean
}

export function LegRow({ activityId, leg, owner, canEdit }: Props) {
  const { ink } = useTheme()
  const router = useRouter()
  const [isSheetOpen, setIsSheetOpen] = useState(false)
  const { kind, fromTitle, toTitle, reference, bookingUrl, bookingName } = leg
  const route = `${fromTitle} → ${toTitle}`
  // TripPlan and LegsModeRow open the same page to add a leg; legId is what names an existing one.
  const edit = () => router.push({ pathname: '/activity/[id]/leg', params: { id: activityId, legId: leg.id } })

  // The double negation turns an empty link into false. A bare empty string would be rendered as
  // text outside a Text, which React Native does not accept.
  const booking = !!bookingUrl && (
    <Pressable label={`Открыть бронь ${bookingName ?? ''}`.trim()} hitSlop={10} onPress={() => setIsSheetOpen(true)}>
      <Icon name="paperclip" size={20} color={ink} />
    </Pressable>
  )

  return (
    <>
      <PlanRow
        emoji={LEG_EMOJI[kind]}
        title={route}
        detail={dotted(owner, LEG_LABEL[kind], reference, legWhen(leg))}
        press={canEdit ? { label: `Править отрезок ${fromTitle} — ${toTitle}`, onPress: edit } : undefined}
        action={booking}
      />
      <BookingSheet visible={isSheetOpen} leg={leg} subtitle={route} onClose={() => setIsSheetOpen(false)} />
    </>
  )
}
