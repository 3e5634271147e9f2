import { useLocalSearchParams } from 'expo-router'

import { BillNew } from '@/features/bills/BillNew'

export default function BillNewRoute() {
  const { id } = useLocalSearchParams<{ id: string }>()
  return <BillNew key={id} activityId={id} />
}
