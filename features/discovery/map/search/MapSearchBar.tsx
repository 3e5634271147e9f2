/*
 * Floats the search field over the map, below the safe area and, on a wide window, clear of the
 * docked sheet. It keeps no state: the text and the focus live in the search object, which the
 * field reads and updates.
 */
import type { Ref } from 'react'
import type { TextInput } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { FieldTools } from '@/ui/fields/FieldTools'
import { fieldBox, FramedInput, InputFrame } from '@/ui/fields/InputFrame'
import { Icon } from '@/ui/icons/Icon'
import { useLayout } from '@/ui/screen/layout'
import { themedStyles, useTheme } from '@/ui/theme'

import { barEdges, SEARCH_BAR_H, SEARCH_BAR_TOP } from '../overlayLayout'
import type { MapSearch } from './useMapSearch'

interface Props {
  fieldRef: Ref<TextInput>
  search: Pick<MapSearch, 'q' | 'setQ' | 'setFocused' | 'submit'>
  /**
   * Losing focus is merely reported. The bar sets focused to true but never back to false, so
   * whoever owns the search must end that state.
   */
  onBlur?: () => void
}

const PROMPT = 'Искать место или встречу'

export function MapSearchBar({ fieldRef, search: { q, setQ, setFocused, submit }, onBlur }: Props) {
  const styles = useStyles()
  const { muted } = useTheme()
  const { top } = useSafeAreaInsets()
  const { wide } = useLayout()
  return (
    <InputFrame style={[styles.bar, barEdges(wide), { top: top + SEARCH_BAR_TOP }]}>
      <Icon name="search" size={20} color={muted} />
      <FramedInput
        ref={fieldRef}
        accessibilityLabel={PROMPT}
        placeholder={PROMPT}
        returnKeyType="search"
        value={q}
        onChangeText={setQ}
        onFocus={() => setFocused(true)}
        onBlur={onBlur}
        onSubmitEditing={submit}
      />
      <FieldTools value={q} onChange={setQ} prompt="Какое место искать" />
    </InputFrame>
  )
}

/**
 * The height is shared with overlayLayout, which derives from it where the space below the bar
 * begins.
 */
const useStyles = themedStyles(theme => ({
  bar: { ...fieldBox(theme), position: 'absolute', height: SEARCH_BAR_H },
}))
