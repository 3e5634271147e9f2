/*
 * Offers a large photo button and saves the uploaded picture, or lets the newcomer pass without
 * one. The picker uploads by itself, and this step sends only the resulting address.
 */
import { StepShell } from '@/features/onboarding/StepShell'
import { Icon } from '@/ui/icons/Icon'
import { useTheme } from '@/ui/theme'

import { PhotoButton } from '../answering/PhotoButton'
import { useNewcomerPhoto } from '../answering/useNewcomerPhoto'
import { useSaveAnswer } from '../answering/useSaveAnswer'

export function PhotoStep() {
  const { ink } = useTheme()
  const picker = useNewcomerPhoto()
  const { error, save } = useSaveAnswer()

  const next = () => {
    // No address means nothing to save, so the answer is plainly true and no request is made. The
    // picker's error is cleared first because it would cover an error of the save.
    const { avatarUrl } = picker
    picker.setError(null)
    return !avatarUrl || save({ avatarUrl }, { failed: 'Не удалось сохранить фото. Проверьте сеть.' })
  }

  return (
    <StepShell
      step="photo"
      title="Добавьте фото"
      subtitle="С фото на встречи зовут заметно чаще. Этот шаг можно пропустить."
      onNext={next}
      busy={picker.busy}
      error={picker.error ?? error}
    >
      <PhotoButton picker={picker} size={184} invitation="Выбрать фото">
        <Icon name="plus" size={64} color={ink} />
      </PhotoButton>
      {picker.sheetNode}
    </StepShell>
  )
}
