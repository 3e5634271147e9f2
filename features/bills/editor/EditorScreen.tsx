/** The bill's form between its bars. */
import type { ReactNode } from 'react'
import { View } from 'react-native'

import { useAuth } from '@/lib/account/session'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { toggled } from '@/ui/choices/toggled'
import { ErrorLine } from '@/ui/fields/ErrorLine'
import { KeyboardDoneBar } from '@/ui/keyboard/KeyboardDoneBar'
import { useKeyboardDone } from '@/ui/keyboard/useKeyboardDone'
import { BottomBar } from '@/ui/screen/BottomBar'
import { Screen } from '@/ui/screen/Screen'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { BillForm } from './BillForm'
import { perHeadOf, sharesLine } from './draft'
import type { SplitProps } from './SplitPanes'
import type { BillEditor } from './useBillEditor'

/**
 * The screen owns neither the draft nor the photos: both live in the editor, and the caller adds
 * the header, the button's label and what stands below it.
 */
interface Props {
  header: ReactNode
  editor: BillEditor
  saveLabel: string
  onRetryMembers?: SplitProps['onRetryMembers']
  /** Stands under the button that saves. */
  children?: ReactNode
}

/**
 * Unpacks the editor's draft into the form's flat props and turns each edit into a call of change.
 * A plain value goes as an object, such as { title }. An edit that depends on the former value
 * goes as a function of the draft, so that it doesn't start from an older render. Photos bypass
 * change and go straight to editor.receipts.
 */
export function EditorScreen({ header, editor, saveLabel, onRetryMembers, children }: Props) {
  const styles = useStyles()
  // Undefined without a signed-in user; then no member is marked as «вы».
  const meId = useAuth().user?.id
  // One pair of focus handlers goes to the money fields as doneProps, so a single bar serves them
  // all.
  const done = useKeyboardDone()
  const { isNew, draft, change, receipts, error } = editor
  // Has text only in the custom mode, with somebody selected and an amount other than 0; otherwise
  // the footer leaves the line out.
  const shares = sharesLine(draft)

  const footer = (
    <BottomBar>
      {!!shares && <Text style={styles.shares}>{shares}</Text>}
      {!!error && <ErrorLine centered>{error}</ErrorLine>}
      {/* The error above would come between the button and the next one, which takes over the keyboard's focus. */}
      <View>
        {/* A save may take out who has left: the second half of a double tap must not accept that unread. */}
        <PrimaryAction
          key={editor.members.length}
          size="lg"
          label={saveLabel}
          loading={editor.saving}
          onPress={editor.save}
        />
      </View>
      {children}
    </BottomBar>
  )

  // The panes get a Set for quick lookups, but toggling works on the draft's array, whose order
  // decides who carries the remainder. A photo without a url counts as loading. On a saved bill it
  // is also locked until the url comes, while on a new bill it can be removed at once.
  return (
    <Screen header={header} footer={footer}>
      <BillForm
        {...draft}
        isSent={editor.isSent}
        onTitle={title => change({ title })}
        onAmount={amount => change({ amount })}
        onCurrency={currency => change({ currency })}
        onMode={mode => change({ mode })}
        onItems={changeItems => change(({ items }) => ({ items: changeItems(items) }))}
        members={editor.members}
        onRetryMembers={onRetryMembers}
        meId={meId}
        selected={new Set(draft.selected)}
        onToggle={userId => change(({ selected }) => ({ selected: toggled(selected, userId) }))}
        onShare={(userId, text) => change(({ shares }) => ({ shares: { ...shares, [userId]: text } }))}
        perHeadMinor={perHeadOf(draft)}
        receipts={receipts.photos.map(({ key, url, localUri }) => ({
          key,
          url,
          uri: localUri,
          loading: !url,
          locked: !url && !isNew,
        }))}
        receiptBusy={receipts.uploading}
        onShoot={receipts.shoot}
        onPick={receipts.pick}
        onRemoveReceipt={receipts.remove}
        doneProps={done.inputProps}
      />
      <KeyboardDoneBar visible={done.focused} />
    </Screen>
  )
}

const useStyles = themedStyles(theme => ({
  shares: { ...TEXT.hint(theme), textAlign: 'center' },
}))
