/** Ideas for a next meeting, each a tap away from a filled form. */
import { router } from 'expo-router'
import { View } from 'react-native'

import { listSuggestions } from '@/lib/account/api'
import { useLoad } from '@/lib/async/useLoad'
import { usePageTitle } from '@/lib/device/window/pageTitle'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { BottomNoteBar } from '@/ui/screen/BottomNoteBar'
import { Header } from '@/ui/screen/Header'
import { Screen } from '@/ui/screen/Screen'
import { ScrollBody } from '@/ui/screen/ScrollBody'
import { ListState } from '@/ui/states/ListState'
import { Spinner } from '@/ui/states/Spinner'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { IdeaCard } from './ideas/IdeaCard'
import { NoIdeas } from './ideas/NoIdeas'

export function Suggestions() {
  const styles = useStyles()
  // The ideas are asked for again when the screen regains focus, so those drawn from recent
  // meetings can appear. The empty default lets the length and the map below work before the first
  // answer.
  const { state, data: ideas = [], error, retry, pull } = useLoad(listSuggestions, [], { onFocus: true })
  usePageTitle('Идеи')
  const hasIdeas = ideas.length > 0
  // An empty list alone proves nothing: it is also empty while loading and after a failure. Only a
  // clean answer without ideas brings NoIdeas and the button in the footer.
  const isEmpty = state === 'ready' && !error && !hasIdeas

  const footer = isEmpty && (
    <BottomNoteBar>
      <PrimaryAction size="lg" label="Собрать встречу" onPress={() => router.push('/create')} />
    </BottomNoteBar>
  )

  // An error is shown by whether there is anything else to show. With no ideas it takes the page,
  // with a retry; with three already loaded, the cards stay and only the subtitle goes. While
  // loading, the spinner replaces the scrolled body, so there is nothing to pull.
  return (
    <Screen header={<Header />} footer={footer}>
      <View style={styles.head}>
        <Text role="heading" style={styles.title}>
          Идеи
        </Text>
        {hasIdeas && !error && (
          <Text balanced style={styles.subtitle}>
            Из ваших встреч. Тап на «Собрать» — и фраза уже заполнена
          </Text>
        )}
      </View>
      {state === 'loading' ? (
        <Spinner fill />
      ) : (
        <ScrollBody {...pull} style={styles.list}>
          {ideas.map((idea, index) => (
            <IdeaCard key={idea.id} idea={idea} isFirst={index === 0} />
          ))}
          {isEmpty && <NoIdeas />}
          {!hasIdeas && !!error && <ListState failed errorTitle="Не удалось загрузить идеи" onRetry={retry} />}
        </ScrollBody>
      )}
    </Screen>
  )
}

const useStyles = themedStyles(theme => ({
  head: { gap: 4, paddingTop: 8, paddingHorizontal: 20, paddingBottom: 16 },
  title: TEXT.hero(theme),
  subtitle: TEXT.note(theme),
  list: { gap: 12 },
}))
