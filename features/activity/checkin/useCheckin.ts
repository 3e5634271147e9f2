/** The people at the door and the host's marks on them. Every mark goes to the service at once. */
import { useRef, useState } from 'react'

import { checkInByCode, getActivity, loadCircleIds, saveAttendance } from '@/lib/activities/api'
import { hostFirst, loadRoster, withHost } from '@/lib/activities/roster'
import { changeAtOnce } from '@/lib/async/changeAtOnce'
import { succeeds } from '@/lib/async/succeeds'
import { useBusy } from '@/lib/async/useBusy'
import { useLoad } from '@/lib/async/useLoad'
import { useNow } from '@/lib/async/useNow'
import { useRetry } from '@/lib/async/useRetry'
import { isRefusal } from '@/lib/client/api'
import { unlessSilent } from '@/lib/client/whatBecameOf'
import type { ActivityMember } from '@/lib/records'
import { notify } from '@/ui/toast/toast'

import { awaitsMark, describeScanFailure, hasComeSince, isPresent, type Mark } from './checkinRules'

const POLL_MS = 8000
/** The camera reports a code many times a second, for as long as it sees it. */
const SCAN_PAUSE_MS = 1500

export interface Arrival {
  id?: string
  name: string
}

export type CheckinState = ReturnType<typeof useCheckin>

export function useCheckin(id: string) {
  const meeting = useLoad(() => getActivity(id), [id], { once: true })
  // Until it is there, the host counts as absent.
  useRetry(meeting.reload, meeting.state === 'failed' && !isRefusal(meeting.error))
  const activity = meeting.data
  const circleIds = useLoad(loadCircleIds, [id], { once: true }).data ?? []
  /** What was marked here. It wins over the roster, whose answer may be older. */
  const [marks, setMarks] = useState<Partial<Record<string, Mark>>>({})

  const mark = ({ id: userId, checkedIn }: ActivityMember, attended: boolean): Promise<void> =>
    changeAtOnce<Mark | undefined>({
      record: `attendance:${id}:${userId}`,
      from: marks[userId],
      to: { attended, hadCheckedIn: checkedIn === true || marks[userId]?.hadCheckedIn === true },
      show: known => setMarks(before => ({ ...before, [userId]: known })),
      send: () => saveAttendance(id, [{ userId, attended }]),
    })

  /** At the service a mark outweighs every check-in. What fails here is tried again with the next roster. */
  const markAsCome = (person: ActivityMember) => void mark(person, true).catch(() => {})

  const {
    state,
    data: roster,
    reload,
  } = useLoad(() => loadRoster(id), [id], {
    everyMs: POLL_MS,
    once: true,
    onLoaded: members => members.filter(one => hasComeSince(one, marks[one.id])).forEach(markAsCome),
  })
  const now = useNow(POLL_MS)
  const [lastArrival, setLastArrival] = useState<Arrival>()
  const [scanCaption, setScanCaption] = useState<string>()
  const [saving, whileSaving] = useBusy()
  const scanLockedUntil = useRef(0)
  const tapsUnderWay = useRef(new Set<Promise<void>>())

  const host = activity?.host
  const withTheHost = (members: ActivityMember[]) => (host ? hostFirst(withHost(members, host), host.id) : members)
  // The host alone would be announced as everybody.
  const people = roster ? withTheHost(roster) : []
  const presentIds = new Set(people.filter(one => isPresent(one, host?.id, marks[one.id])).map(one => one.id))

  const arrive = ({ id: userId, name }: Partial<Arrival> = {}) => {
    const guest = people.find(one => one.id === userId)
    if (guest) markAsCome({ ...guest, checkedIn: true })
    setLastArrival({ id: userId, name: name || 'Гость' })
    setScanCaption(undefined)
    void reload()
  }

  const refuse = (error: unknown) => {
    const { ok, text } = describeScanFailure(error)
    setScanCaption(text)
    if (ok) void reload()
  }

  const onBarcode = async (code: string) => {
    if (Date.now() < scanLockedUntil.current) return
    scanLockedUntil.current = Infinity
    await checkInByCode(id, code).then(arrive, refuse)
    scanLockedUntil.current = Date.now() + SCAN_PAUSE_MS
  }

  const toggle = (face: Required<Arrival>) => {
    const person = people.find(one => one.id === face.id)
    if (!person) return
    const attended = !presentIds.has(person.id)
    const marking = mark(person, attended)
    tapsUnderWay.current.add(marking)
    marking
      .then(
        () => setLastArrival(attended ? face : undefined),
        () => notify('Отметка не сохранилась', 'Проверьте связь и нажмите ещё раз.'),
      )
      .finally(() => tapsUnderWay.current.delete(marking))
  }

  /** Stores who is present and not marked yet, here or by another organiser; the others may still come. */
  async function saveUnmarked(): Promise<void> {
    const unmarked = withTheHost(await unlessSilent(loadRoster(id))).filter(one =>
      awaitsMark(one, host?.id, marks[one.id]),
    )
    await saveAttendance(
      id,
      unmarked.map(one => ({ userId: one.id, attended: true })),
    )
  }

  /** Tells whether all is stored. A mark that fails says so itself, and can be made again only here. */
  const save = (): Promise<boolean> =>
    whileSaving(async () => {
      // Guests go on coming meanwhile.
      while (tapsUnderWay.current.size > 0) {
        if (!(await succeeds(Promise.all(tapsUnderWay.current)))) return false
      }
      return succeeds(saveUnmarked(), () =>
        notify('Не удалось сохранить', 'Отметки на сервере уже есть. Проверьте связь и нажмите ещё раз.'),
      )
    })

  return {
    activity,
    now,
    /** Nobody until the guests are read. */
    people,
    /** The guests could not be read yet. */
    failed: state === 'failed',
    reload,
    presentIds,
    circleIds,
    lastArrival,
    scanCaption,
    saving,
    onBarcode,
    toggle,
    save,
  }
}
