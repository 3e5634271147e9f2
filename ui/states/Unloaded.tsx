import type { Loading } from '@/lib/async/loader'

import { Header } from '../screen/Header'
import { Screen } from '../screen/Screen'
import { Notice } from './Notice'
import { WhenLoaded } from './WhenLoaded'

interface Props {
  title: string
  of: Loading<unknown> & { retry: () => unknown }
  /** Says that there is no such record: a retry would not help. */
  gone?: string | false
  noBack?: boolean
}

/** A page or an editor without its record. An editor shows no form then: its empty fields could be saved. */
export function Unloaded({ title, of, gone, noBack }: Props) {
  return (
    <Screen header={<Header title={title} noBack={noBack} />}>
      {gone ? <Notice fill text={gone} /> : <WhenLoaded of={of}>{() => null}</WhenLoaded>}
    </Screen>
  )
}
