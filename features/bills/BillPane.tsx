/** One bill: who paid, who owes what, the receipts, and the step that the viewer can take. */
import { router } from 'expo-router'
import { View } from 'react-native'

import { useAuth } from '@/lib/account/session'
import { canEditBill, isSettled, owesNothing, payState } from '@/lib/bills/settlement'
import { isNotFound } from '@/lib/client/api'
import { dotted } from '@/lib/text/dotted'
import { formatMoney } from '@/lib/text/format'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { BackBar } from '@/ui/screen/BackBar'
import { BottomBar } from '@/ui/screen/BottomBar'
import { Screen } from '@/ui/screen/Screen'
import { ScrollBody } from '@/ui/screen/ScrollBody'
import { BigState } from '@/ui/states/BigState'
import { LiveRegion } from '@/ui/states/LiveRegion'
import { Spinner } from '@/ui/states/Spinner'
import { TextWithSigns } from '@/ui/TextWithSigns'
import { TEXT, themedStyles } from '@/ui/theme'

import { MyShareCard } from './page/MyShareCard'
import { Participants } from './page/Participants'
import { Receipts } from './page/Receipts'
import { SettledBar } from './page/SettledBar'
import { useBill } from './page/useBill'
import { entryOf, faceOf, receiptsOf, shareSum, shortNames, splitText, titleOf } from './shared/billRules'
import { LoadProblem } from './shared/LoadProblem'

interface Props {
  billId: string
  /** Stands beside the list of bills, without a way back. */
  asPane?: boolean
}

/**
 * Everything below the early return is worked out anew from the loaded bill and the roster on each
 * render. The page keeps no copy of its own, so after an action it is enough for useBill to
 * deliver a fresh bill.
 */
export function BillPane({ billId, asPane = false }: Props) {
  const styles = useStyles()
  const me = useAuth().user?.id ?? ''
  const { isLoading, bill, problem, roster, retry, actions } = useBill(billId)

  // Asks about the bill and not about the problem. If useBill gives a problem together with a
  // bill, the bill stays on screen.
  if (!bill) {
    return (
      <Screen header={<BackBar title="Счёт" noBack={asPane} />}>
        {isLoading ? (
          <Spinner fill />
        ) : isNotFound(problem) ? (
          <BigState title="Счёт удалён" body="Его удалил тот, кто платил." />
        ) : (
          <LoadProblem
            title="Не удалось загрузить счёт"
            body="Ваши данные на месте. Проверьте сеть и повторите."
            problem={problem}
            onRetry={retry}
          />
        )}
      </Screen>
    )
  }

  const { createdBy, activityId } = bill
  const settled = isSettled(bill)
  const myEntry = entryOf(bill, me)
  // Set only for a viewer who has a share, did not create the bill and still has something to do
  // with that share while the bill is open. The card, the heading and the button below all depend
  // on it. On a settled bill it is undefined, whatever the viewer's own entry says.
  const myDebt = settled || createdBy === me || !myEntry || owesNothing(myEntry) ? undefined : myEntry
  // A payer who takes no part in the split has no entry. A bare id stands in for it, and faceOf
  // can then look the person up in the roster.
  const payer = faceOf(entryOf(bill, createdBy) ?? { userId: createdBy }, roster)
  // The payer is included even without a share, because shortNames can only keep apart the names
  // it has been given. Otherwise a payer and a debtor with the same first name could be shortened
  // to the same word.
  const people = [payer, ...(bill.participants ?? []).map(entry => faceOf(entry, roster))]
  const shorten = shortNames(people.map(({ name }) => name))
  // A missing name skips the shortening, and the subtitle then goes without its part about the
  // payer.
  const payerName = payer.name && shorten(payer.name)

  const header = (
    <BackBar
      title={titleOf(bill)}
      subtitle={dotted(formatMoney(bill.amount, bill.currency), payerName && `оплата: ${payerName}`, splitText(bill))}
      noBack={asPane}
      right={
        canEditBill(bill, me) && (
          <SecondaryAction
            size="sm"
            label="Изменить"
            accessibilityLabel="Правка расхода"
            onPress={() => router.push(`/bill-edit/${encodeURIComponent(billId)}`)}
          />
        )
      }
    />
  )

  // A debt alone is not enough: the share must also still be unpaid. Once it has another state,
  // the viewer may keep the card with their sum but no longer gets the button. The key joins the
  // sum with the number of refusals, so a change in either one makes React build a new button.
  const payBar = myDebt && payState(myDebt.status) === 'unpaid' && (
    <BottomBar>
      <PrimaryAction
        // The second half of a double tap must not declare another sum.
        key={`${shareSum(bill, myDebt)} ${actions.refusals}`}
        size="lg"
        label="Деньги переданы"
        loading={!!actions.running['mark-paid']}
        onPress={() => actions.markPaid(me)}
      />
    </BottomBar>
  )
  // A viewer with a debt sees their own share on the card above, so the list is headed as the
  // others. Everybody else gets the heading for the whole split.
  const heading = myDebt ? 'Остальные' : 'Кто сколько'

  // The two footers cannot compete, since a settled bill leaves no debt and hence no pay button.
  // If such a bill names no activity, there is no footer at all. The live regions wrap the
  // conditions and not the other way round where the banner is concerned: that region is there
  // before the banner appears, so the banner arrives as a change inside it.
  return (
    <Screen header={header} footer={settled && activityId ? <SettledBar activityId={activityId} /> : payBar}>
      <LiveRegion>
        {settled && (
          <View style={styles.banner}>
            <TextWithSigns style={styles.settled}>✓ Все рассчитались ✓</TextWithSigns>
          </View>
        )}
      </LiveRegion>
      <ScrollBody style={styles.body}>
        {myDebt && (
          <LiveRegion>
            <MyShareCard bill={bill} entry={myDebt} payerName={payerName} />
          </LiveRegion>
        )}
        <Participants
          heading={settled ? undefined : heading}
          bill={bill}
          roster={roster}
          shorten={shorten}
          me={me}
          actions={actions}
        />
        <Receipts urls={receiptsOf(bill)} />
      </ScrollBody>
    </Screen>
  )
}

/**
 * The banner reverses the theme, with ink as the background and the page's background as the text
 * colour. Change both together, or the words may lose their contrast.
 */
const useStyles = themedStyles(theme => ({
  banner: { alignItems: 'center', paddingVertical: 12, backgroundColor: theme.ink },
  settled: { ...TEXT.title(theme), color: theme.bg },
  body: { gap: 14 },
}))
