/*
 * Shows that a report went out, with a single button that goes back. When advisesBlocking is set,
 * the advice on blocking follows the thanks as a paragraph of its own, split off by a blank line
 * within one body string.
 */
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { goBack } from '@/ui/screen/goBack'
import { Header } from '@/ui/screen/Header'
import { Screen } from '@/ui/screen/Screen'
import { StateBlock } from '@/ui/states/StateBlock'

const THANKS = 'Мы её рассмотрим. Ответ приходит не всегда — но каждое обращение читают.'
const ON_BLOCKING =
  'Если этот человек вам мешает, его можно заблокировать: тогда переписка закроется сразу, не дожидаясь разбора.'

export function ReportSent({ advisesBlocking }: { advisesBlocking: boolean }) {
  return (
    <Screen header={<Header title="Жалоба" />}>
      <StateBlock title="Жалоба отправлена" body={advisesBlocking ? `${THANKS}\n\n${ON_BLOCKING}` : THANKS}>
        <PrimaryAction label="Готово" onPress={goBack} />
      </StateBlock>
    </Screen>
  )
}
