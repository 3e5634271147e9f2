/*
 * Shows the token as a QR code, with the meeting's title, time and place above it if one is given,
 * and the owner's face and name below. The token and the meeting come from the caller, the owner
 * from the session.
 */
import { View } from 'react-native'
import QRCode from 'react-native-qrcode-svg'

import { useAuth } from '@/lib/account/session'
import type { Activity } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { formatClock, lowerLongDate } from '@/lib/text/format'
import { Avatar } from '@/ui/faces/Avatar'
import { ScrollBody } from '@/ui/screen/ScrollBody'
import { Text } from '@/ui/Text'
import { lightTheme, outlinedCard, TEXT, themedStyles } from '@/ui/theme'

/** The code is dark on white in either theme: not every scanner reads the reverse. */
export function CodeView({ token, meeting }: { token: string; meeting?: Activity }) {
  const styles = useStyles()
  // There may be no user: spreading undefined adds nothing, so Avatar gets just its size and tone,
  // and the name stays empty.
  const { user } = useAuth()
  // Of the place, only what stands before the first comma is shown: «Парк, вход 2» becomes «Парк».
  return (
    <ScrollBody style={styles.content}>
      {meeting && (
        <View style={styles.meeting}>
          <Text role="heading" numberOfLines={2} style={styles.title}>
            {meeting.title}
          </Text>
          <Text style={styles.facts}>
            {dotted(lowerLongDate(meeting.startsAt), formatClock(meeting.startsAt), meeting.place?.split(',')[0])}
          </Text>
        </View>
      )}
      <View accessible role="img" aria-label="QR-код" style={styles.card}>
        <QRCode value={token} size={220} color={lightTheme.ink} backgroundColor={lightTheme.bg} />
      </View>
      <View style={styles.owner}>
        <Avatar {...user} size={36} tone="ink" />
        <Text style={styles.name}>{user?.name}</Text>
      </View>
    </ScrollBody>
  )
}

/**
 * The card's padding and light ground also serve as the empty margin that scanners need around a
 * code.
 */
const useStyles = themedStyles(theme => ({
  content: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', gap: 22 },
  meeting: { maxWidth: '100%' },
  title: { ...TEXT.stateTitle(theme), textAlign: 'center' },
  facts: { ...TEXT.detail(theme), marginTop: 4, textAlign: 'center' },
  card: { ...outlinedCard(lightTheme), padding: 26, backgroundColor: lightTheme.bg },
  owner: { maxWidth: '100%', flexDirection: 'row', alignItems: 'center', gap: 10 },
  name: { ...TEXT.title(theme), flexShrink: 1, minWidth: 0 },
}))
