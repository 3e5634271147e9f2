import { useState } from 'react'

import { ActionSheet } from '@/ui/sheets/ActionSheet'

import { askBatteryExemption } from './batteryOffer'
import { openRemedy } from './remedies'
import { sharingSheetContent, type SheetKind } from './sheets'

/** The sheet that follows a start of sharing. Place `sheet` after the screen's body. */
export function useSharingSheet(onClosed?: () => void) {
  // The kind stays while the sheet slides away.
  const [{ kind, visible }, setShown] = useState({ kind: 'battery' as SheetKind, visible: false })
  const { title, subtitle, option } = sharingSheetContent(kind)

  const close = () => {
    if (!visible) return
    setShown({ kind, visible: false })
    if (kind === 'battery') void askBatteryExemption(false)
    onClosed?.()
  }

  return {
    open: (next: SheetKind) => setShown({ kind: next, visible: true }),
    sheet: (
      <ActionSheet
        visible={visible}
        onClose={close}
        title={title}
        subtitle={subtitle}
        options={option ? [{ label: option.label, icon: 'gear', onPress: () => openRemedy(option.remedy) }] : []}
      />
    ),
  }
}
