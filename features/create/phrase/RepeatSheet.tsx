/*
 * Lists the meetings it is given, each with its title over its date and place, and hands the
 * tapped one to onPick straight away. There is no pending choice and no button to confirm, and the
 * sheet leaves closing to that handler.
 */
import { useToday } from '@/lib/async/useNow'
import type { Activity } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { listedWhen } from '@/lib/text/format'
import { SheetFrame } from '@/ui/sheets/SheetFrame'

import { ResultList } from '../fields/ResultList'
import type { SheetProps } from './sheetParts'

interface Props extends SheetProps {
  activities: Activity[]
  onPick: (activity: Activity) => void
}

export function RepeatSheet({ visible, onClose, activities, onPick }: Props) {
  const today = useToday()
  const wordsOf = ({ title, startsAt, place }: Activity) => ({
    title,
    detail: dotted(listedWhen(startsAt, today), place),
  })
  return (
    <SheetFrame visible={visible} onClose={onClose} title="Повторить прошлую">
      <ResultList items={activities} wordsOf={wordsOf} onPick={onPick} />
    </SheetFrame>
  )
}
