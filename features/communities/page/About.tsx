/*
 * Lays out a community's record from top to bottom, leaving out the parts that have no data. The
 * byline is built once and placed either inside a link to the owner's profile or bare, depending
 * on whether the record has an owner. Pressing a tag leads to the page of that interest.
 */
import { router } from 'expo-router'
import { View } from 'react-native'

import { openProfile } from '@/lib/people/person'
import type { Community } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { Avatar } from '@/ui/faces/Avatar'
import { RemoteImage } from '@/ui/photos/RemoteImage'
import { Pill } from '@/ui/pills/Pill'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { coverFrame, DIMMED, TEXT, themedStyles } from '@/ui/theme'

/** The top of a community's page: its cover, name, owner, description and interests. */
export function About({ community, titled }: { community: Community; titled: boolean }) {
  // With `titled` false the name isn't drawn here at all, so the caller has to show it elsewhere
  // if it should be seen.
  const styles = useStyles()
  const { name, coverUrl, owner, city, description, interestTags } = community
  // Without an owner the first part is undefined, and only the city can fill the line. The same
  // string is the link's spoken label.
  const byline = dotted(owner?.name, city)
  const bylineText = (
    <Text numberOfLines={1} style={styles.byline}>
      {byline}
    </Text>
  )
  // `!!` turns an empty string into false, since React Native doesn't accept a bare string outside
  // `Text`. Tags serve as their own keys, so the list must not hold the same tag twice.
  return (
    <View style={styles.about}>
      {!!coverUrl && <RemoteImage publicUrl={coverUrl} style={styles.cover} />}
      {titled && (
        <Text role="heading" level={2} style={styles.name}>
          {name}
        </Text>
      )}
      {owner ? (
        <Pressable
          role="link"
          label={byline}
          hitSlop={6}
          onPress={() => openProfile(owner.id)}
          style={({ pressed }) => [styles.owner, pressed && DIMMED]}
        >
          <Avatar {...owner} size={28} />
          {bylineText}
        </Pressable>
      ) : (
        bylineText
      )}
      {!!description && <Text style={styles.description}>{description}</Text>}
      {interestTags.length > 0 && (
        <View style={styles.tags}>
          {interestTags.map(tag => (
            <Pill
              key={tag}
              size="sm"
              label={tag}
              onPress={() => router.push({ pathname: '/interests/[tag]', params: { tag } })}
            />
          ))}
        </View>
      )}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  about: { gap: 12 },
  cover: coverFrame(theme),
  name: TEXT.headline(theme),
  owner: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  byline: { ...TEXT.detail(theme), flexShrink: 1 },
  description: TEXT.paragraph(theme),
  tags: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
}))
