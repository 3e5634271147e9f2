/*
 * Draws a settings row that signs the user out after a confirmation sheet. A press first awaits
 * hasUnsent, and the answer decides whether the sheet also warns about unsent messages. Only the
 * sheet's confirm button starts signOut.
 */
import { useState } from 'react'

import { hasUnsent } from '@/features/chat/unsentTexts'
import { useAuth } from '@/lib/account/session'
import { RowCard } from '@/ui/cards/RowCard'
import { useQuestion } from '@/ui/sheets/useQuestion'

export function SignOutRow() {
  const { signOut } = useAuth()
  const { ask, sheet } = useQuestion()
  const [signingOut, setSigningOut] = useState(false)

  const askToLeave = async () => {
    const message = 'Сессия на этом устройстве будет завершена.'
    ask({
      title: 'Выйти из аккаунта?',
      message: (await hasUnsent()) ? `${message} Неотправленные сообщения пропадут.` : message,
      confirm: 'Выйти',
      icon: 'logout',
      onConfirm: () => {
        // Raised before signOut is called, so the row already shows its busy title while the call
        // runs.
        setSigningOut(true)
        return signOut()
      },
    })
  }

  return (
    <>
      <RowCard
        title={signingOut ? 'Выходим…' : 'Выйти из аккаунта'}
        icon="logout"
        busy={signingOut}
        onPress={askToLeave}
      />
      {sheet}
    </>
  )
}
