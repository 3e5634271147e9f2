import { useLocalSearchParams } from 'expo-router'

import { Bills } from '@/features/bills/Bills'

export default function BillsRoute() {
  const { id } = useLocalSearchParams<{ id: string }>()
  return <Bills key={id} activityId={id} />
}
