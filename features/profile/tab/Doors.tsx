/*
 * Renders the chips of the profile tab and the sheet behind the last of them. useCounts supplies
 * the numbers, door turns a name, a route and a count into a label and a press handler, and chips
 * and sheet options alike spread that object. Only the sheet's open state lives here.
 */
import { type Href, router } from 'expo-router'
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { handleOf } from '@/lib/people/person'
import type { User } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { ActionSheet } from '@/ui/sheets/ActionSheet'
import { useLargeLabels } from '@/ui/Text'

import { useCounts } from './useCounts'

/**
 * An undefined count leaves the bare name, while a known one is passed on as text: 4 promises give
 * «Обещания · 4».
 */
const door = (name: string, href: Href, count?: number) => ({
  label: dotted(name, count?.toString()),
  onPress: () => router.navigate(href),
})

/** The ways to everything that belongs to the user: three at hand, the rest in a sheet. */
export function Doors({ user }: { user: User }) {
  // Each count loads on its own, so the doors gain their numbers independently. Interests are
  // counted from the user instead, and there an empty list shows no number rather than 0.
  const counts = useCounts()
  const [isMoreOpen, setMoreOpen] = useState(false)
  // The hook stands before && so that it runs on every render.
  const chip = [styles.chip, useLargeLabels() && styles.large]
  return (
    <View style={styles.chips}>
      <SecondaryAction style={chip} {...door('Круг', '/circle', counts.circle)} />
      <SecondaryAction style={chip} {...door('Обещания', '/promises', counts.promises)} />
      <SecondaryAction style={chip} {...door('Места', '/my-places', counts.places)} />
      <SecondaryAction style={chip} label="Ещё ›" accessibilityLabel="Ещё" onPress={() => setMoreOpen(true)} />
      <ActionSheet
        visible={isMoreOpen}
        onClose={() => setMoreOpen(false)}
        title={user.name}
        subtitle={handleOf(user)}
        options={[
          { icon: 'edit', ...door('Изменить профиль', '/profile/edit') },
          { icon: 'share', ...door('Позвать друзей', '/invite') },
          { icon: 'heart', ...door('Интересы', '/interests', user.interestTags?.length || undefined) },
          { icon: 'chats', ...door('Сообщества', '/communities', counts.communities) },
          { icon: 'notebook', ...door('Списки мест', '/lists', counts.lists) },
          { icon: 'home', ...door('Свои места', '/my-places') },
          { icon: 'qr', ...door('Мой QR-код', '/qr') },
          { icon: 'calendar', ...door('Идеи встреч', '/suggestions') },
          { icon: 'gear', ...door('Настройки и выход', '/settings') },
        ]}
      />
    </View>
  )
}

/**
 * Two chips of 40% fit a row and grow to fill it, a third would make 120% and wraps. With large
 * labels the basis is auto, so the text sets the width.
 */
const styles = StyleSheet.create({
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  chip: { flexGrow: 1, flexBasis: '40%', paddingVertical: 11, paddingHorizontal: 4, boxShadow: [] },
  large: { flexBasis: 'auto' },
})
