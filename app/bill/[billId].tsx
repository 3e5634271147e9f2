import { useLocalSearchParams } from 'expo-router'

import { BillPane } from '@/features/bills/BillPane'

export default function BillDetail() {
  const { billId } = useLocalSearchParams<{ billId: string }>()
  return <BillPane key={billId} billId={billId} />
}
