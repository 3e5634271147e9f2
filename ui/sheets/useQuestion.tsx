import { type ReactNode, useState } from 'react'

import type { IconName } from '../icons/Icon'
import { ActionSheet } from './ActionSheet'

export interface SheetQuestion {
  title: string
  message: string
  /** The label of the one answer. */
  confirm: string
  /** A cross unless told otherwise. */
  icon?: IconName
  /** The answer destroys nothing, and doesn't look so. */
  harmless?: boolean
  onConfirm: () => unknown
}

/**
 * Asks in a sheet of the app's own before something that can't be taken back. `sheet` belongs into the screen's tree.
 * A question is over once `state` is another than it was asked about.
 */
export function useQuestion(state?: string): { ask: (question: SheetQuestion) => void; sheet: ReactNode } {
  // The question stays while its sheet fades out.
  const [question, setQuestion] = useState<SheetQuestion>()
  const [isOpen, setIsOpen] = useState(false)
  const [askedAbout, setAskedAbout] = useState(state)

  const ask = (asked: SheetQuestion) => {
    setQuestion(asked)
    setIsOpen(true)
    setAskedAbout(state)
  }

  const sheet = question && (
    <ActionSheet
      visible={isOpen && askedAbout === state}
      onClose={() => setIsOpen(false)}
      title={question.title}
      subtitle={question.message}
      // Whoever answers has to read all of it.
      subtitleLines={0}
      options={[
        {
          icon: question.icon ?? 'close',
          label: question.confirm,
          danger: !question.harmless,
          onPress: () => void question.onConfirm(),
        },
      ]}
    />
  )
  return { ask, sheet }
}
