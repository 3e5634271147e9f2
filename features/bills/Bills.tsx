/** An activity's shared expenses: who owes whom, what waits for an answer, and the bills themselves. */
import { router } from 'expo-router'
import { useState } from 'react'

import { openActivity } from '@/lib/activities/openActivity'
import type { Activity } from '@/lib/records'
import { lowerLongDate } from '@/lib/text/format'
import { Section } from '@/ui/cards/Section'
import { BackBar } from '@/ui/screen/BackBar'
import { useLayout } from '@/ui/screen/layout'
import { ListBesidePane } from '@/ui/screen/ListBesidePane'
import { ListBody } from '@/ui/screen/ListBody'
import { Screen } from '@/ui/screen/Screen'
import { BigState } from '@/ui/states/BigState'
import { Spinner } from '@/ui/states/Spinner'

import { BalanceCards } from './balances/BalanceCards'
import { BillRow } from './balances/BillRow'
import { BillsBar } from './balances/BillsBar'
import { useBills } from './balances/useBills'
import { useSettling } from './balances/useSettling'
import { WhoHasSettled } from './balances/WhoHasSettled'
import { BillPane } from './BillPane'
import { LoadProblem } from './shared/LoadProblem'

/**
 * The no-break space ties the dot to the title, so a line can break only after the dot.
 */
const subtitleOf = ({ title, startsAt }: Activity): string => `${title}\u00a0· ${lowerLongDate(startsAt)}`

/**
 * useBills supplies the data and useSettling acts on it. The second takes the whole result of the
 * first, so both work from the same tally. The cards and the bottom bar share one settling object,
 * which lets a step begun in one place show in the other.
 */
export function Bills({ activityId }: { activityId: string }) {
  const { wide } = useLayout()
  const known = useBills(activityId)
  const { isLoading, error, tally, activity, hasLeft, roster, nameOf, retry, pull } = known
  const settling = useSettling(activityId, known)
  // Only the id is remembered. The bill is looked up in the current list on every render, so a
  // reload brings the fresh record, and a bill that has gone from the list empties the pane by
  // itself.
  const [selectedBillId, selectBill] = useState<string>()
  const { bills } = tally
  const selected = bills.find(({ id }) => id === selectedBillId)

  // An empty list needs no bar, because its own screen offers the button to add a bill. Somebody
  // who has left the activity cannot add any, so the bar goes if adding is all it would offer. If
  // tally.main is 'confirm', they still get the bar, but without onAdd.
  const hasBar = bills.length > 0 && (!hasLeft || tally.main !== 'add')
  const addBill = () => router.push(`/bill-new/${encodeURIComponent(activityId)}`)
  // On a wide layout the bill opens beside the list and the route stays the same. On a narrow one
  // it becomes a page of its own.
  const openBill = (id: string) => (wide ? selectBill(id) : router.push(`/bill/${encodeURIComponent(id)}`))

  // The pane is keyed by the bill, so choosing another one starts it afresh instead of carrying
  // state over. The order of the branches matters too: bills are tested before the error, so a
  // failed reload leaves a known list in place. The last branch is reached only with no loading,
  // no bills and no error, which is when it is true to say that there were no expenses.
  return (
    <ListBesidePane
      hint="Выберите счёт слева"
      pane={selected && <BillPane key={selected.id} billId={selected.id} asPane />}
    >
      <Screen
        header={<BackBar title="Счёт встречи" subtitle={activity && subtitleOf(activity)} noBack={wide} />}
        footer={
          hasBar && <BillsBar tally={tally} nameOf={nameOf} settling={settling} onAdd={hasLeft ? undefined : addBill} />
        }
      >
        {isLoading ? (
          <Spinner fill />
        ) : bills.length > 0 ? (
          <ListBody
            {...pull}
            data={bills}
            keyExtractor={({ id }) => id}
            ListHeaderComponent={
              <>
                <BalanceCards tally={tally} nameOf={nameOf} settling={settling} />
                <Section title="Расходы" />
              </>
            }
            renderItem={({ item }) => (
              <BillRow
                bill={item}
                payerName={nameOf(item.createdBy)}
                isSelected={wide ? item === selected : undefined}
                onOpen={openBill}
              />
            )}
            ListFooterComponent={<WhoHasSettled tally={tally} roster={roster} nameOf={nameOf} />}
          />
        ) : error ? (
          <LoadProblem
            title="Не удалось загрузить расходы"
            body={'Проверьте сеть и\u00a0повторите.'}
            problem={error}
            onRetry={retry}
          />
        ) : (
          <BigState
            title="Расходов не было"
            body={
              'Если что-то оплачивали на встрече, добавьте\u00a0— приложение поделит поровну. Деньги оно не проводит.'
            }
            action="Добавить счёт"
            onAction={() => {
              // Leaves for the form first and does not wait for the reload, so a slow answer
              // cannot hold up the navigation.
              addBill()
              // On a slow line it would say so even after the first bill was saved, and people would enter it twice.
              void retry()
            }}
            secondary={'К\u00a0встрече ›'}
            onSecondary={() => openActivity({ id: activityId })}
          />
        )}
        {settling.sheet}
      </Screen>
    </ListBesidePane>
  )
}
