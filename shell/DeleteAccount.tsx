/** Tells what deleting the account will do, and does it once the user has confirmed it with a code from an e-mail. */
import { useRouter } from 'expo-router'
import { useEffect, useState } from 'react'

import { useAuth } from '@/lib/account/session'
import { useLoad } from '@/lib/async/useLoad'
import { api, path } from '@/lib/client/api'
import { notifyFailure } from '@/lib/client/problems'
import type { DeletionSummary } from '@/lib/records'
import { Header } from '@/ui/screen/Header'
import { Screen } from '@/ui/screen/Screen'
import { ScrollBody } from '@/ui/screen/ScrollBody'
import { notify } from '@/ui/toast/toast'

import { ConfirmationStep } from './deletion/ConfirmationStep'
import { ReviewStep } from './deletion/ReviewStep'

const getSummary = (signal: AbortSignal): Promise<DeletionSummary> => api.get(path`/me/deletion`, { signal })

/** Gives the address that the code was sent to; empty when the service doesn't tell. */
const sendCode = async (): Promise<string> =>
  (await api.post<{ email?: string } | undefined>(path`/me/deletion/request`))?.email ?? ''

export function DeleteAccount() {
  const router = useRouter()
  const { status, signOut } = useAuth()
  const summary = useLoad(getSummary, [], { onFocus: true }).data
  /** Where the code went; undefined until one was sent. */
  const [sentTo, setSentTo] = useState<string>()
  const [busy, setBusy] = useState(false)
  const [deleted, setDeleted] = useState(false)

  useEffect(() => {
    if (!deleted || status !== 'signedOut') return
    // The gate answers the same change with the welcome. Only what comes after that counts.
    queueMicrotask(() => router.replace('/login'))
  }, [deleted, status, router])

  const requestCode = async () => {
    setBusy(true)
    try {
      setSentTo(await sendCode())
    } catch {
      notifyFailure('Не удалось отправить код')
    }
    setBusy(false)
  }

  const deleteAccount = async (code: string) => {
    setBusy(true)
    try {
      await api.delete(path`/me`, { body: { code } })
    } catch {
      notify('Код не подошёл', 'Проверьте код или запросите новый.')
      setBusy(false)
      return
    }
    setDeleted(true)
    await signOut()
  }

  return (
    <Screen header={<Header title="Удаление аккаунта" />}>
      <ScrollBody style={{ gap: 16, paddingTop: 10 }}>
        {sentTo === undefined ? (
          <ReviewStep summary={summary} busy={busy} onRequestCode={requestCode} />
        ) : (
          <ConfirmationStep email={sentTo} busy={busy} onDelete={deleteAccount} onRequestCode={requestCode} />
        )}
      </ScrollBody>
    </Screen>
  )
}
