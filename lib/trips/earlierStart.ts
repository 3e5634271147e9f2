import { askUser } from '../device/dialogs/askUser'
import { pickTime } from '../device/dialogs/dateTimePicker'
import { dayAndMonth, formatClock, isSameDay, type TimeInput, toMs } from '../text/format'

/**
 * A common leg that is moved before the start of its trip would leave without the guests: asks for an earlier start. Null
 * where the start may stay. New legs don't matter: where people meet at the destination, a flight leaves before.
 */
export async function askForEarlierStart(
  startsAt: TimeInput,
  before: TimeInput,
  after: TimeInput,
): Promise<Date | null> {
  const [start, departure] = [new Date(startsAt), new Date(after)]
  const leftInTime = toMs(before) >= start.getTime()
  if (!leftInTime || departure >= start || departure.getTime() <= Date.now()) return null

  const at = (time: Date) => `${isSameDay(start, departure) ? '' : `${dayAndMonth(time)} `}в ${formatClock(time)}`
  const isMoved = await askUser({
    title: 'Перенести начало поездки?',
    message: `Гостей ждут ${at(start)}, а отправление ${at(departure)}.`,
    confirm: 'Перенести',
  })
  // People gather before they leave.
  return isMoved ? pickTime(departure) : null
}
