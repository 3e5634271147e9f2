import { useRouter } from 'expo-router'
import { View } from 'react-native'

import { CommunityRow } from '@/features/discovery/CommunityRow'
import { PersonRow } from '@/features/discovery/PersonRow'
import { wellFormed } from '@/lib/text/wellFormed'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import type { FoundOthers } from './useFoundOthers'

interface Props {
  /** What was searched for. */
  text: string
  others: FoundOthers
}

/** The communities and the people among what was found. */
export function FoundOthersList({ text, others }: Props) {
  const styles = useStyles()
  const router = useRouter()
  const { people, onStateChange, communities, communityCount } = others
  return (
    <>
      {communities.length > 0 && (
        <View style={styles.group}>
          <View style={styles.head}>
            <Text role="heading" level={2} style={styles.label}>
              Сообщества
            </Text>
            {communityCount > communities.length && (
              <Pressable
                role="link"
                label={`Все сообщества, ${communityCount}`}
                hitSlop={12}
                onPress={() => router.push({ pathname: '/communities', params: { q: wellFormed(text.trim()) } })}
              >
                <Text style={styles.label}>Все · {communityCount}</Text>
              </Pressable>
            )}
          </View>
          {communities.map(community => (
            <CommunityRow
              key={community.id}
              community={community}
              onPress={({ id }) => router.push({ pathname: '/community/[id]', params: { id } })}
            />
          ))}
        </View>
      )}
      {people.length > 0 && (
        <View>
          <Text role="heading" level={2} style={styles.label}>
            Люди
          </Text>
          {people.map(person => (
            <PersonRow key={person.id} person={person} state={person.circle ?? 'none'} onStateChange={onStateChange} />
          ))}
        </View>
      )}
    </>
  )
}

const useStyles = themedStyles(theme => ({
  group: { gap: 8 },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 },
  label: { ...TEXT.strong(theme), lineHeight: 20 },
}))
