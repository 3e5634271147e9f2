/** Who runs an activity, who else could, and the owner's changes to that: one at a time, each after a question. */
import { getActivity } from '@/lib/activities/api'
import { appointHelper, dismissHelper, getTeam, inviteOnce } from '@/lib/activities/organising'
import { loadRoster } from '@/lib/activities/roster'
import { nounsOf } from '@/lib/activities/rules'
import { succeeds } from '@/lib/async/succeeds'
import { useBusy } from '@/lib/async/useBusy'
import { useLoad } from '@/lib/async/useLoad'
import { notifyFailure } from '@/lib/client/problems'
import { askUser } from '@/lib/device/dialogs/askUser'
import type { HelperRole, PersonBasics } from '@/lib/records'
import { notify } from '@/ui/toast/toast'

import { askRole, type ByRole, EVENT_ROLE_TITLE } from '../roleTitles'

/**
 * Taken from the hook itself, so what it returns is described in one place.
 */
export type TeamState = ReturnType<typeof useTeam>

export function useTeam(id: string) {
  const team = useLoad(() => getTeam(id), [id])
  const members = useLoad(() => loadRoster(id), [id])
  const activity = useLoad(() => getActivity(id), [id], { once: true })
  const [busy, whileBusy] = useBusy()

  const loads = [team, members, activity]
  // An appointment changes the team and an invitation the roster, so everything is read anew
  // together. The changes below wait for it while busy, which keeps the buttons disabled until the
  // lists are fresh.
  const reload = () => Promise.all(loads.map(load => load.reload()))

  const { owner = null, helpers = [] } = team.data ?? {}
  // Without a loaded activity the words are those for a meeting, so the texts below have a form in
  // any case.
  const type = activity.data?.type ?? 'meeting'
  const nouns = nounsOf(type)
  const [there, thither] = type === 'trip' ? ['в этой поездке', 'в поездку'] : ['на этой встрече', 'на встречу']
  const abilities: ByRole = { admin: `приглашает и правит ${nouns.accusative}`, organizer: 'только приглашает' }

  // Used for both candidates and outsiders, so a helper can't turn up in either group.
  const runsIt = (person: PersonBasics) => person.id === owner?.id || helpers.some(({ user }) => user.id === person.id)
  const candidates = members.data?.filter(member => !runsIt(member)) ?? []

  // Also after a failure: the next press would tell a helper who is there already once more.
  const change = (call: Promise<void>) => whileBusy(() => call.catch(() => notifyFailure('Не удалось')).then(reload))

  // For somebody who is already on the roster, so no invitation is sent. Without a role nothing
  // happens. The request has started by the time change receives it; change adds the busy state,
  // the failure message and the reload.
  const appoint = async ({ id: userId, name }: PersonBasics) => {
    const question = { title: 'Кем назначить?', message: `Что сможет ${name} ${there}.` }
    const role = await askRole(question, EVENT_ROLE_TITLE, abilities)
    if (role) await change(appointHelper(id, { userId, role }))
  }

  // The invitation goes first, and if it fails no rights are given. If only the appointment fails,
  // the message depends on isNew: a fresh invitation is mentioned because it did go out, otherwise
  // a plain failure is shown.
  const bringIn = async ({ id: userId, name }: PersonBasics, role: HelperRole): Promise<boolean> => {
    let isNew: boolean
    try {
      isNew = await inviteOnce(id, userId)
    } catch {
      notify('Не удалось позвать', 'Приглашение не ушло — возможно, мест больше нет.')
      return false
    }
    const isAppointed = await succeeds(appointHelper(id, { userId, role }))
    if (!isAppointed && !isNew) notifyFailure('Не удалось')
    else if (!isAppointed) {
      notify(
        'Приглашение ушло, права — нет',
        `${name} получит приглашение, но назначить не вышло. Попробуйте ещё раз строкой ниже.`,
      )
    }
    // Runs without an appointment too: the person just invited can then appear among the
    // candidates, the row the message points to.
    await reload()
    return isAppointed
  }

  /** Tells whether the person helps now. */
  const inviteAndAppoint = async (person: PersonBasics): Promise<boolean> => {
    const question = {
      title: 'Позвать и назначить?',
      message: `${person.name} получит приглашение ${thither} и права.`,
    }
    const role = await askRole(question, EVENT_ROLE_TITLE, abilities)
    // The busy state begins only after the question is answered. A missing role gives false
    // without calling bringIn.
    return !!role && whileBusy(() => bringIn(person, role))
  }

  // Nothing is sent unless the owner confirms. The person stays on the roster and can be a
  // candidate again after the reload.
  const dismiss = async ({ id: userId, name }: PersonBasics) => {
    const message = `${name} останется участником, но перестанет распоряжаться ${nouns.instrumental}.`
    if (await askUser({ title: 'Снять права?', message, confirm: 'Снять', danger: true })) {
      await change(dismissHelper(id, userId))
    }
  }

  return {
    loading: loads.some(({ state }) => state === 'loading'),
    /** A lost connection has taken the other two as well. */
    team: { ...team, retry: reload },
    members,
    title: activity.data?.title,
    nouns,
    abilities,
    owner,
    helpers,
    /** Those who go and don't help yet. */
    candidates,
    // With an empty candidates list every() holds for anybody, so then only the owner and the
    // helpers are left out.
    isOutsider: (person: PersonBasics) => !runsIt(person) && candidates.every(member => member.id !== person.id),
    busy,
    appoint,
    inviteAndAppoint,
    dismiss,
  }
}
