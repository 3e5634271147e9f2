/** Founding a community or changing one, in steps. Everything is saved at their end. */
import { HelpersField } from '@/features/team/HelpersField'
import { useHelpersDraft } from '@/features/team/useHelpersDraft'
import { useLoad } from '@/lib/async/useLoad'
import { isGoneOrClosed } from '@/lib/client/api'
import { getCommunity, listCommunityHelpers, setCommunityHelpers } from '@/lib/communities/api'
import { TextLink } from '@/ui/buttons/TextLink'
import { Unloaded } from '@/ui/states/Unloaded'
import { StepsScreen } from '@/ui/steps/StepsScreen'

import { AboutStep, InterestsStep } from './editor/EditorSteps'
import { type EditorStart, useCommunityEditor } from './editor/useCommunityEditor'
import { COMMUNITY_GONE } from './page/useCommunity'

const EDIT_TITLE = 'Правка сообщества'

/** Without an `id` the community is new. */
export function CommunityEditor({ id, tag }: { id?: string; tag?: string }) {
  // Hooks run on every render, so this one is called for a new community, too. The empty string
  // merely satisfies the type there, as `enabled` is false without an id.
  const edited = useLoad(() => getCommunity(id ?? ''), [id], { enabled: !!id, once: true })
  // The draft lives above the steps and is handed both to the editor and to the field of the last
  // step, so the two work on the same helpers.
  const helpers = useHelpersDraft(id, { read: listCommunityHelpers, write: setCommunityHelpers })

  // An existing community has to be loaded before the steps mount, so that the editor has its data
  // from the first render on.
  if (!id || edited.data) return <Steps edited={edited.data} tag={tag} helpers={helpers} />
  return <Unloaded title={EDIT_TITLE} of={edited} gone={isGoneOrClosed(edited.error) && COMMUNITY_GONE} />
}

function Steps(start: EditorStart) {
  const { edited, helpers } = start
  const editor = useCommunityEditor(start)
  const { step } = editor
  // The body is picked by the step's name, so these texts must match the names in `editor.steps`;
  // a name without a match would leave the step blank. The link for deleting needs a community
  // that exists already, hence the second condition on the last step.
  return (
    <StepsScreen
      title={edited ? EDIT_TITLE : 'Новое сообщество'}
      steps={editor.steps}
      index={editor.index}
      onBack={editor.back}
      onNext={editor.goNext}
      saving={editor.saving}
      isSent={editor.isSent}
      onSave={editor.save}
    >
      {step === 'О сообществе' && <AboutStep editor={editor} />}
      {step === 'Интересы' && <InterestsStep editor={editor} />}
      {step === 'Доверие' && <HelpersField draft={helpers} what="сообщество" />}
      {step === 'Доверие' && edited && (
        <TextLink
          danger
          label="Удалить сообщество"
          onPress={() => editor.remove(edited.id)}
          style={{ alignSelf: 'center', marginTop: 12 }}
        />
      )}
    </StepsScreen>
  )
}
