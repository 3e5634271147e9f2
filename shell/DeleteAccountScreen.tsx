/** Tells what deleting the account will do, and does it once the user has confirmed it with a code from an e-mail. */
import { useFocusEffect, useRouter } from 'expo-router'
import { useCallback, useEffect, useState } from 'react'
import { KeyboardAvoidingView, ScrollView } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { api, path } from '@/lib/client/api'
import type { DeletionSummary } from '@/lib/records'
import { useAuth } from '@/lib/account/session'
import { Header } from '@/ui/screen/Header'
import { themedStyles } from '@/ui/theme'
import { notify } from '@/ui/toast'

import { ConfirmationStep } from './deletion/ConfirmationStep'
import { ReviewStep } from './deletion/ReviewStep'

/** Gives the address that the code was sent to; empty when the service doesn't tell. */
const sendCode = async (): Promise<string> =>
  (await api.post<{ email?: string } | undefined>(path`/me/deletion/request`))?.email ?? ''

export function DeleteAccountScreen() {
  const styles = useStyles()
  const insets = useSafeAreaInsets()
  const router = useRouter()
  const { status, signOut } = useAuth()
  const [summary, setSummary] = useState<DeletionSummary>()
  /** Where the code went; undefined until one was sent. */
  const [sentTo, setSentTo] = useState<string>()
  const [busy, setBusy] = useState(false)
  const [deleted, setDeleted] = useState(false)

  useFocusEffect(
    useCallback(() => {
      const visit = new AbortController()
      api.get<DeletionSummary>(path`/me/deletion`, { signal: visit.signal }).then(setSummary, () => {})
      return () => visit.abort()
    }, []),
  )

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
      notify('Не удалось отправить код', 'Попробуйте ещё раз.')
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
    <KeyboardAvoidingView behavior="padding" style={styles.screen}>
      <Header title="Удаление аккаунта" />
      <ScrollView
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={[styles.content, { paddingBottom: insets.bottom + 24 }]}
      >
        {sentTo === undefined ? (
          <ReviewStep summary={summary} busy={busy} onRequestCode={requestCode} />
        ) : (
          <ConfirmationStep email={sentTo} busy={busy} onDelete={deleteAccount} onRequestCode={requestCode} />
        )}
      </ScrollView>
    </KeyboardAvoidingView>
  )
}

const useStyles = themedStyles(theme => ({
  screen: { flex: 1, backgroundColor: theme.bg },
  content: { gap: 16, paddingTop: 10, paddingHorizontal: 20 },
}))
