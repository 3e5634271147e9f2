/** Tells what deleting the account will do, and does it once the user has confirmed it with a code from an e-mail. */
import { useRouter } from 'expo-router'
import { useEffect, useState } from 'react'

import { useAuth } from '@/lib/account/session'
import { useLoad } from '@/lib/async/useLoad'
import { api, ApiError, isRefusal, path } from '@/lib/client/api'
import { notifyFailure, notifyRefusal } from '@/lib/client/problems'
import { ifAnswered, makeSure } from '@/lib/client/whatBecameOf'
import type { DeletionSummary } from '@/lib/records'
import { Header } from '@/ui/screen/Header'
import { Screen } from '@/ui/screen/Screen'
import { ScrollBody } from '@/ui/screen/ScrollBody'
import { notify } from '@/ui/toast/toast'

import { ConfirmationStep, type DeletionWork } from './deletion/ConfirmationStep'
import { ReviewStep } from './deletion/ReviewStep'

const getSummary = (signal: AbortSignal): Promise<DeletionSummary> => api.get(path`/me/deletion`, { signal })

/** Gives the address that the code was sent to; empty when the service doesn't tell. */
const sendCode = async (): Promise<string> =>
  (await api.post<{ email?: string } | undefined>(path`/me/deletion/request`))?.email ?? ''

const isUnauthorized = (error: unknown): boolean => error instanceof ApiError && error.status === 401

/** The service knows the session no more. */
const isAccountGone = (): Promise<boolean> => api.get(path`/auth/me`).then(() => false, isUnauthorized)

/** A wrong code may be refused with the same status as a session that has ended. */
const isRefusedAsGone = async (error: unknown): Promise<boolean> =>
  isUnauthorized(error) && ((await ifAnswered(isAccountGone())) ?? false)

/** A try without an answer may have gone through: this one, or the one before. */
async function deleteAccount(code: string): Promise<void> {
  try {
    await makeSure(api.delete(path`/me`, { body: { code } }), isAccountGone)
  } catch (error) {
    if (!(await isRefusedAsGone(error))) throw error
  }
}

export function DeleteAccount() {
  const router = useRouter()
  const { status, signOut, whileEnding } = useAuth()
  const summary = useLoad(getSummary, [], { onFocus: true }).data
  /** Where the code went; undefined until one was sent. */
  const [sentTo, setSentTo] = useState<string>()
  const [work, setWork] = useState<DeletionWork | null>(null)
  const [deleted, setDeleted] = useState(false)

  useEffect(() => {
    if (!deleted || status !== 'signedOut') return
    // `AuthGate` opens the welcome at the same change: this has to come after it.
    queueMicrotask(() => router.replace('/login'))
  }, [deleted, status, router])

  const leave = async () => {
    setDeleted(true)
    await signOut()
  }

  const requestCode = async () => {
    setWork('sending')
    try {
      setSentTo(await sendCode())
    } catch (error) {
      if (await isRefusedAsGone(error)) return leave()
      notifyFailure('Не удалось отправить код')
    }
    setWork(null)
  }

  const confirm = async (code: string) => {
    setWork('deleting')
    try {
      await deleteAccount(code)
    } catch (error) {
      if (isRefusal(error)) notify('Код не подошёл', 'Проверьте код или запросите новый.')
      else notifyRefusal('Не удалось удалить аккаунт', error)
      return setWork(null)
    }
    await leave()
  }

  return (
    <Screen header={<Header title="Удаление аккаунта" />}>
      <ScrollBody style={{ gap: 16 }}>
        {sentTo === undefined ? (
          <ReviewStep summary={summary} busy={work !== null} onRequestCode={() => whileEnding(requestCode)} />
        ) : (
          <ConfirmationStep
            email={sentTo}
            work={work}
            onDelete={code => whileEnding(() => confirm(code))}
            onRequestCode={() => whileEnding(requestCode)}
          />
        )}
      </ScrollBody>
    </Screen>
  )
}
