/*
 * Shows pills for one place, first the tags marked by the user and then those on offer. The marks
 * come from the parent and are not copied here; the only state is the tag being sent, whose pill
 * is disabled meanwhile. Pressing an own tag opens its interest, holding it removes the mark.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { useAuth } from '@/lib/account/session'
import { notifyFailure } from '@/lib/client/problems'
import { addPlaceInterest, removePlaceInterest } from '@/lib/people/interestPages'
import type { PlaceInterest, PlacePoint } from '@/lib/records'
import { holdForMenu } from '@/ui/gestures/holdForMenu'

import { offeredTags } from '../interests/interestRules'
import { openInterest } from '../shared/links'
import { MarkPill } from '../shared/MarkPill'

const HOLD_MS = 500

interface Props {
  place: PlacePoint & { placeId: string }
  marks?: PlaceInterest[]
  onDone: () => void
}

/** The interests that the user has marked the place with, then those that they could. */
export function InterestsPanel({ place: { placeId, ...point }, marks = [], onDone }: Props) {
  const { user } = useAuth()
  const [busyTag, setBusyTag] = useState<string>()
  const own = marks.filter(({ mine }) => mine).map(({ tag }) => tag)

  // Calls onDone only after the mark has gone through, so a failure leaves the panel open for
  // another try.
  const toggleInterest = async (tag: string) => {
    setBusyTag(tag)
    try {
      await addPlaceInterest(placeId, { tag, ...point })
      onDone()
    } catch (error) {
      notifyFailure('Не получилось отметить', error)
    }
    setBusyTag(undefined)
  }

  // Does not call onDone, so the panel stays open. The catch turns a failure into a notice, and
  // the pill is therefore enabled again either way.
  const remove = async (tag: string) => {
    setBusyTag(tag)
    await removePlaceInterest(placeId, tag).catch(() => notifyFailure('Не получилось снять отметку'))
    setBusyTag(undefined)
  }

  return (
    <View style={styles.chips}>
      {own.map(tag => (
        <MarkPill
          key={tag}
          filled
          label={tag}
          spoken={`${tag}, ваша отметка — долгое нажатие, чтобы снять`}
          disabled={tag === busyTag}
          onPress={() => openInterest(tag)}
          {...holdForMenu(() => remove(tag), HOLD_MS, 'Снять отметку')}
        />
      ))}
      {offeredTags(own, user?.interestTags).map(tag => (
        <MarkPill key={tag} icon="plus" label={tag} disabled={tag === busyTag} onPress={() => toggleInterest(tag)} />
      ))}
    </View>
  )
}

const styles = StyleSheet.create({ chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 } })
