/*
 * Draws a person with a pill that asks them into the user's circle. Whether they were asked is
 * remembered in this card alone and starts as false on each mount.
 */
import { useState } from 'react'

import { CHECK_CONNECTION } from '@/lib/client/problems'
import { askToJoinCircle } from '@/lib/people/circle'
import type { PersonBasics } from '@/lib/records'
import { PersonLine } from '@/ui/faces/PersonLine'
import { Pill } from '@/ui/pills/Pill'
import { outlinedCard, themedStyles } from '@/ui/theme'
import { notify } from '@/ui/toast/toast'

/** Somebody from the meeting who can be asked into the user's circle. */
export function CircleCard({ person }: { person: PersonBasics }) {
  const styles = useStyles()
  const [asked, setAsked] = useState(false)

  // The flag is set before the request goes out, so the disabled pill can't send a second one
  // meanwhile. A failure clears it, which makes the pill pressable again, and a toast tells the
  // user.
  const ask = () => {
    setAsked(true)
    askToJoinCircle(person.id).catch(() => {
      setAsked(false)
      notify('Не отправилось', CHECK_CONNECTION)
    })
  }

  const words = asked ? { label: 'Позвали' } : { label: 'В круг', spoken: `Добавить ${person.name} в круг` }
  return (
    <PersonLine
      person={person}
      size={44}
      action={<Pill {...words} size="sm" selected={asked} disabled={asked} onPress={ask} />}
      style={styles.card}
    />
  )
}

const useStyles = themedStyles(theme => ({ card: { ...outlinedCard(theme), paddingHorizontal: 12 } }))
