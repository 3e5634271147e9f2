import { type ReactNode, useState } from 'react'

import { ActionSheet } from '@/ui/sheets/ActionSheet'

export interface Question {
  title: string
  message: string
  /** The label of the one answer. */
  action: string
  onConfirm: () => unknown
}

/** Asks before something that can't be taken back. `sheet` belongs into the screen's tree. */
export function useQuestion(): { ask: (question: Question) => void; sheet: ReactNode } {
  // The question stays while its sheet fades out.
  const [question, setQuestion] = useState<Question>()
  const [isOpen, setIsOpen] = useState(false)

  const ask = (asked: Question) => {
    setQuestion(asked)
    setIsOpen(true)
  }

  const sheet = question && (
    <ActionSheet
      visible={isOpen}
      onClose={() => setIsOpen(false)}
      title={question.title}
      subtitle={question.message}
      options={[{ icon: 'close', label: question.action, danger: true, onPress: () => void question.onConfirm() }]}
    />
  )
  return { ask, sheet }
}
