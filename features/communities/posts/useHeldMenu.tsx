import { useState } from 'react'

import type { Anchor } from '@/ui/messages/menuPlacement'
import { type MenuAction, MessageMenu } from '@/ui/messages/MessageMenu'

/** The menu of a long press on a post or a comment; without actions none opens. `menu` belongs into the screen's tree. */
export function useHeldMenu<Item>(actionsFor: (item: Item) => MenuAction[]) {
  const [held, setHeld] = useState<{ item: Item; anchor: Anchor | null }>()
  return {
    openMenu(item: Item, anchor: Anchor | null): void {
      if (actionsFor(item).length > 0) setHeld({ item, anchor })
    },
    menu: held && (
      <MessageMenu anchor={held.anchor} actions={actionsFor(held.item)} onClose={() => setHeld(undefined)} />
    ),
  }
}
