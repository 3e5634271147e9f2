/*
 * Lets a host choose who may see and join an activity, and whether requests need approval. What is
 * shown is the stored access overlaid with the draft from useEditSheet. The pills and the switch
 * each put their own field into that draft, and saving sends the draft alone, so an untouched
 * setting is not written back.
 */
import type { ActivityWrite, Visibility } from '@/lib/records'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { Pill } from '@/ui/pills/Pill'
import { PillRow } from '@/ui/pills/PillRow'
import { SheetFrame } from '@/ui/sheets/SheetFrame'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { ApprovalRow } from '../requests/ApprovalRow'
import { type EditSheetProps, useEditSheet } from './useEditSheet'

type Access = Pick<ActivityWrite, 'visibility' | 'requiresApproval'>

/**
 * The pills appear in this order, and the hint below them belongs to the selected one.
 */
const OPTIONS: readonly { visibility: Visibility; label: string; hint: string }[] = [
  { visibility: 'public', label: 'Все', hint: 'Встречу видят все рядом и по ссылке.' },
  {
    visibility: 'linkOnly',
    label: 'По ссылке',
    hint: 'Увидят и запишутся все, у кого есть ссылка. Гости могут её передать.',
  },
  { visibility: 'inviteOnly', label: 'Приглашённые', hint: 'Только те, кого вы позвали лично.' },
]

/**
 * Replaces the hint of 'linkOnly' when the activity belongs to a community, where the usual
 * wording would leave out the members.
 */
const COMMUNITY_LINK_HINT = 'Увидят и запишутся все, у кого есть ссылка. Участники сообщества могут увидеть и без неё.'

/** Who may sign up, and whether the host has to agree. */
export function AccessSheet(sheet: EditSheetProps) {
  const styles = useStyles()
  const { draft, setDraft, saving, close, save } = useEditSheet<Partial<Access>>(sheet)
  // The draft has to be spread last to win over stored values. The fallbacks, public and no
  // approval, serve the display only: pressing 'По ссылке' makes the draft { visibility:
  // 'linkOnly' } and nothing else.
  const access: Access = {
    visibility: sheet.activity.visibility ?? 'public',
    requiresApproval: sheet.activity.requiresApproval === true,
    ...draft,
  }
  // Follows the access being chosen, not the stored one, so the hint changes with the press and
  // before saving.
  const isForCommunity = access.visibility === 'linkOnly' && !!sheet.activity.communityId
  // A visibility that has no option leaves the hint undefined instead of throwing on the
  // destructuring.
  const { hint } = OPTIONS.find(({ visibility }) => visibility === access.visibility) ?? {}
  return (
    <SheetFrame
      visible={sheet.visible}
      onClose={close}
      title="Доступ"
      busy={saving}
      footer={
        <>
          <PrimaryAction size="lg" label="Сохранить" loading={saving} onPress={() => save(draft)} />
          <Text style={styles.note}>Гости увидят изменение сразу</Text>
        </>
      }
    >
      <Text style={styles.hint}>Кто может записаться</Text>
      <PillRow>
        {OPTIONS.map(({ visibility, label }) => (
          <Pill
            key={visibility}
            label={label}
            selected={visibility === access.visibility}
            onPress={() => setDraft({ ...draft, visibility })}
          />
        ))}
      </PillRow>
      <Text style={styles.hint}>{isForCommunity ? COMMUNITY_LINK_HINT : hint}</Text>
      <ApprovalRow
        title="Одобрять заявки"
        hint="Иначе люди присоединяются сразу"
        value={access.requiresApproval}
        onChange={requiresApproval => setDraft({ ...draft, requiresApproval })}
      />
    </SheetFrame>
  )
}

const useStyles = themedStyles(theme => ({
  hint: TEXT.hint(theme),
  note: { ...TEXT.hint(theme), textAlign: 'center' },
}))
