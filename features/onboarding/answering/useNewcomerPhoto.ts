import { useAuth } from '@/lib/account/session'
import { type AvatarPicker, useAvatarPicker } from '@/ui/photos/picking/useAvatarPicker'

import { useOnboarding } from '../OnboardingProvider'

/** The photo of the name step and of the photo step. */
export function useNewcomerPhoto(): AvatarPicker {
  const { draft } = useOnboarding()
  const { user } = useAuth()
  return useAvatarPicker(draft.avatarUrl ?? user?.avatarUrl, {
    uploadFailed: 'Не удалось загрузить фото. Можно продолжить без него.',
    dropsFormer: true,
  })
}
