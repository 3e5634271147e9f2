/*
 * Turns the numbers of a deletion summary into the sentences shown before an account is deleted.
 * The fixed sentences are always there, the others only for counts above zero, and the order of
 * the array is the order on the screen.
 */
import type { DeletionSummary } from '@/lib/records'
import { counted } from '@/lib/text/format'

interface Consequence {
  text: string
  /** Others are hurt by it, or the user will be. */
  danger?: boolean
}

/** What deleting the account will do. Until the user's numbers are known, only what holds for everybody. */
export function deletionConsequences(summary?: Partial<DeletionSummary>): Consequence[] {
  const { hostedUpcoming = 0, memberships = 0, openBills = 0, locationPoints = 0, tracks = 0 } = summary ?? {}
  // A condition that fails leaves `false` in its place. With 12 location points and no tracks, the
  // line about trips names the points alone; with 0 and 3 it names both, the points as 0.
  const consequences: (Consequence | false)[] = [
    { text: 'Профиль, фото и интересы будут удалены безвозвратно.' },
    { text: 'Имя в прошлых встречах и переписках заменится на «Удалённый пользователь».' },
    hostedUpcoming > 0 && {
      text: counted(
        hostedUpcoming,
        'предстоящая встреча, где вы организатор, будет отменена.',
        'предстоящие встречи, где вы организатор, будут отменены.',
        'предстоящих встреч, где вы организатор, будут отменены.',
      ),
      danger: true,
    },
    memberships > 0 && { text: `Вы перестанете участвовать в будущих встречах (${memberships}).` },
    openBills > 0 && {
      text: `Незакрытые расчёты: ${openBills}. Долги не исчезают вместе с аккаунтом — закройте их до удаления.`,
      danger: true,
    },
    (locationPoints > 0 || tracks > 0) && {
      text: `Геоточки поездок (${locationPoints})${
        tracks > 0 ? ` и сохранённые треки (${tracks})` : ''
      } будут стёрты — и из базы, и из хранилища.`,
    },
    { text: 'Почта освободится: с этим адресом можно будет зарегистрироваться заново.' },
  ]
  // Drops those places, so callers get consequences only.
  return consequences.filter(consequence => consequence !== false)
}
