import { ActionField } from '@/ui/fields/ActionField'
import { SheetFrame } from '@/ui/sheets/SheetFrame'

import type { Fields } from '../form/activityForm'
import { Done, type SheetProps } from './sheetParts'

const TITLE_MAX = 80

export function TitleSheet({ visible, onClose, title, change }: SheetProps & Fields<'title'>) {
  return (
    <SheetFrame visible={visible} onClose={onClose} title="Как назовём?">
      <ActionField
        accessibilityLabel="Название"
        placeholder="Кофе и нетворкинг"
        autoFocus
        // The kind's own title comes back into an emptied field: it is easier to type over it.
        selectTextOnFocus
        returnKeyType="done"
        maxLength={TITLE_MAX}
        value={title}
        onChangeText={text => change({ title: text })}
        onSubmitEditing={onClose}
      />
      <Done onPress={onClose} />
    </SheetFrame>
  )
}
