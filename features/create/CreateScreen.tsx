/** Making an activity, in one phrase or step by step, and editing one. */
import { useState } from 'react'

import { useLoad } from '@/lib/async/useLoad'
import { Button } from '@/ui/buttons/Button'
import { ErrorLine } from '@/ui/fields/ErrorLine'
import { BackBar } from '@/ui/screen/BackBar'
import { Header } from '@/ui/screen/Header'
import { Screen } from '@/ui/screen/Screen'
import { ScrollBody } from '@/ui/screen/ScrollBody'
import { Spinner } from '@/ui/states/Spinner'

import type { FormPatch } from './form/activityForm'
import { loadActivityForEdit, type LoadedForm } from './form/loadActivityForEdit'
import { isPrefilled, type Opening, readOpening } from './form/opening'
import { prefill } from './form/prefill'
import { useWizard } from './form/useWizard'
import { isPhrase } from './form/wizard'
import { WizardSteps } from './frame/WizardSteps'
import { PhraseCreate } from './phrase/PhraseCreate'

export function CreateScreen({ params }: { params: Record<string, unknown> }) {
  // Read once: from then on the form is the user's.
  const [opening] = useState(() => readOpening(params))
  if (opening.editId) return <Editing id={opening.editId} />
  return isPrefilled(opening) ? <Prefilled opening={opening} /> : <Form opening={opening} />
}

/** There is no form until the activity is read: an empty one could be saved over it. */
function Editing({ id }: { id: string }) {
  const edited = useLoad(() => loadActivityForEdit(id), [id], { once: true })
  if (edited.state === 'ready') return <Form opening={{}} edited={edited.data} />
  return (
    <Screen header={<Header title="Правка" />}>
      {edited.state === 'loading' ? (
        <Spinner fill />
      ) : (
        <ScrollBody style={{ gap: 16 }}>
          <ErrorLine>Не удалось загрузить для правки. Проверьте связь и откройте ещё раз.</ErrorLine>
          <Button variant="secondary" label="Повторить" onPress={edited.retry} />
        </ScrollBody>
      )}
    </Screen>
  )
}

/** There is no form until its draft is read: a late draft would replace what was typed meanwhile. */
function Prefilled({ opening }: { opening: Opening }) {
  const draft = useLoad(() => prefill(opening), [], { once: true })
  if (draft.state !== 'loading') return <Form opening={opening} draft={draft.data} />
  return (
    <Screen header={<BackBar />}>
      <Spinner fill />
    </Screen>
  )
}

function Form({ opening, edited, draft }: { opening: Opening; edited?: LoadedForm; draft?: FormPatch }) {
  const wizard = useWizard(opening, edited, draft)
  return isPhrase(wizard) ? <PhraseCreate {...wizard} /> : <WizardSteps {...wizard} />
}
