import { deferTour } from '@/features/onboarding/tourHints'
import { savePrivacy } from '@/lib/account/api'
import { findNickname } from '@/lib/account/nicknameCheck'
import { completionPayload, type OnboardingDraft } from '@/lib/account/onboarding'
import { savePrefs, type UserPrefs } from '@/lib/activities/feed/prefs'
import { recordFrom } from '@/lib/client/answers'
import { api, path } from '@/lib/client/api'
import type { User } from '@/lib/records'
import { notify } from '@/ui/toast/toast'

/** Sends all answers at once. `isComplete` is false when one of the short ways left out something the service wants. */
export async function saveAnswers(
  user: User | null,
  draft: OnboardingDraft,
  prefs: UserPrefs,
): Promise<{ saved: User; isComplete: boolean }> {
  const answers = completionPayload(user, draft)
  // Whoever told their whole name at sign-in has passed no step that makes one.
  answers.nickname ||= (await findNickname(answers.firstName ?? '')) ?? ''
  const saved = recordFrom(await api.patch<{ user: User }>(path`/me`, answers, { repeatable: true }), 'user')
  if (draft.intent && saved.profileComplete === false) return { saved, isComplete: false }

  if (draft.intent) await deferTour()
  if (draft.privacy) {
    await savePrivacy(draft.privacy).catch(() =>
      notify('Настройки приватности не сохранились', 'Проверьте их в «Настройках».'),
    )
  }
  await savePrefs(prefs)
  return { saved, isComplete: true }
}
