import { router } from 'expo-router'

import { hapticLight } from '@/lib/device/haptics'
import { Pressable, type PressableProps } from '@/ui/Pressable'

const create = () => {
  hapticLight()
  router.push('/create')
}

/** Leads to a new meeting. The tab bar and the side navigation each give it a look of their own. */
export function CreateButton(look: Pick<PressableProps, 'style' | 'hitSlop' | 'children'>) {
  return <Pressable {...look} label="Создать встречу" onPress={create} />
}
