/*
 * Loads the user's promises, sorts them into titled sections and shows each group as a card. The
 * sections are derived anew from the loaded list on each render, so a card changes nothing here:
 * it calls reload through onChanged, and the fresh list moves or drops it. The list also loads
 * again on focus and when notifications are heard.
 */
import { listMyPromises } from '@/lib/activities/after/debriefs'
import { useLoad } from '@/lib/async/useLoad'
import { Header } from '@/ui/screen/Header'
import { Screen } from '@/ui/screen/Screen'
import { SectionBody } from '@/ui/screen/SectionBody'
import { ListState } from '@/ui/states/ListState'
import { Spinner } from '@/ui/states/Spinner'
import { Spoken } from '@/ui/states/Spoken'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { PromiseCard } from './promises/PromiseCard'
import { promiseSections } from './promises/promiseRules'

/** What the user has promised and what was promised to them, at any meeting. */
export function PromisesScreen() {
  const styles = useStyles()
  // What others write down comes with a notification.
  const promises = useLoad(() => listMyPromises(undefined, { strict: true }), [], {
    onFocus: true,
    hears: ['notifications'],
  })
  // Missing data becomes an empty list, so a failed first load ends up in ListEmptyComponent just
  // as a truly empty one does; there promises.error tells the two apart.
  const sections = promiseSections(promises.data ?? [])
  // Counts cards, not single promises: one promise written for two people adds one. With two open
  // groups and one closed, the spoken number is 2.
  const open = sections.flatMap(({ key, data }) => (key === 'closed' ? [] : data))
  return (
    <Screen header={<Header title="Обещания" />}>
      {promises.state === 'loading' ? (
        <Spinner fill />
      ) : (
        <>
          {/* A closed promise moves to the end, a removed one goes. */}
          <Spoken>{promises.data && `Открытых обещаний: ${open.length}`}</Spoken>
          <SectionBody
            sections={sections}
            style={styles.list}
            renderSectionHeader={({ section }) => (
              <Text role="heading" level={2} style={styles.section}>
                {section.title}
              </Text>
            )}
            renderItem={({ item }) => <PromiseCard group={item} onChanged={promises.reload} />}
            ListEmptyComponent={
              <ListState
                failed={promises.error !== undefined}
                errorTitle="Не удалось загрузить обещания"
                onRetry={promises.retry}
                emptyTitle="Пока ничего"
                emptyHint="Обещания записываются в разборе встречи — своей строкой, чтобы «пришлю трек» не растворилось в чате."
              />
            }
          />
        </>
      )}
    </Screen>
  )
}

const useStyles = themedStyles(theme => ({
  list: { gap: 10 },
  section: { ...TEXT.title(theme), marginTop: 4 },
}))
