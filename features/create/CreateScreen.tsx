/** Making an activity, in one phrase or step by step, and editing one. */
import { useState } from 'react'

import { useLoad } from '@/lib/async/useLoad'
import { Button } from '@/ui/buttons/Button'
import { ErrorLine } from '@/ui/fields/ErrorLine'
import { Header } from '@/ui/screen/Header'
import { Screen } from '@/ui/screen/Screen'
import { ScrollBody } from '@/ui/screen/ScrollBody'
import { Spinner } from '@/ui/states/Spinner'

import { loadActivityForEdit, type LoadedForm } from './form/loadActivityForEdit'
import { type Opening, readOpening } from './form/opening'
import { useWizard } from './form/useWizard'
import { isPhrase } from './form/wizard'
import { WizardSteps } from './frame/WizardSteps'
import { PhraseCreate } from './phrase/PhraseCreate'

export function CreateScreen({ params }: { params: Record<string, unknown> }) {
  // Read once: the screens that pick a place come back to a bare "/create".
  const [opening] = useState(() => readOpening(params))
  return opening.editId ? <Editing id={opening.editId} /> : <Form opening={opening} />
}

/** There is no form until the activity is read: an empty one could be saved over it. */
function Editing({ id }: { id: string }) {
  const edited = useLoad(() => loadActivityForEdit(id), [id])
  if (edited.state === 'ready') return <Form opening={{}} edited={edited.data} />
  return (
    <Screen header={<Header title="Правка" />}>
      {edited.state === 'loading' ? (
        <Spinner fill />
      ) : (
        <ScrollBody style={{ gap: 16, paddingTop: 24 }}>
          <ErrorLine>Не удалось загрузить для правки. Проверьте связь и откройте ещё раз.</ErrorLine>
          <Button variant="secondary" label="Повторить" onPress={edited.retry} />
        </ScrollBody>
      )}
    </Screen>
  )
}

function Form({ opening, edited }: { opening: Opening; edited?: LoadedForm }) {
  const wizard = useWizard(opening, edited)
  return isPhrase(wizard) ? <PhraseCreate {...wizard} /> : <WizardSteps {...wizard} />
}
