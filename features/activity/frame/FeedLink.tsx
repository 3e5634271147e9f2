import { useRouter } from 'expo-router'

import { TextLink } from '@/ui/buttons/TextLink'

interface Props {
  label: string
  /** The feed is on the screen already: nothing would happen. */
  asPane: boolean
}

/** Leads on to other meetings. */
export function FeedLink({ label, asPane }: Props) {
  const router = useRouter()
  return asPane ? null : <TextLink label={label} onPress={() => router.dismissTo('/feed')} />
}
