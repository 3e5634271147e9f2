import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { goBack } from '@/ui/screen/goBack'
import { Header } from '@/ui/screen/Header'
import { Screen } from '@/ui/screen/Screen'
import { StateBlock } from '@/ui/states/StateBlock'

const BODY = `Мы её рассмотрим. Ответ приходит не всегда — но каждое обращение читают.

Если вам кто-то мешает, его можно заблокировать: тогда переписка закроется сразу, не дожидаясь разбора.`

export function ReportSent() {
  return (
    <Screen header={<Header title="Жалоба" />}>
      <StateBlock title="Жалоба отправлена" body={BODY}>
        <PrimaryAction label="Готово" onPress={goBack} />
      </StateBlock>
    </Screen>
  )
}
