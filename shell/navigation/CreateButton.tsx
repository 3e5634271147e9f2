import { router } from 'expo-router'

import { hapticLight } from '@/lib/device/haptics'
import { Pressable, type PressableProps } from '@/ui/Pressable'

interface Props extends Pick<PressableProps, 'style' | 'hitSlop' | 'children'> {
  /** The form of a new meeting is in front already. */
  isAtForm?: boolean
}

/** Leads to a new meeting. The tab bar and the side navigation each give it a look of their own. */
export function CreateButton({ isAtForm, ...look }: Props) {
  const create = () => {
    hapticLight()
    if (!isAtForm) router.push('/create')
  }
  return <Pressable {...look} label="Создать встречу" onPress={create} />
}
