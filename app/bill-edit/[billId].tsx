import { useLocalSearchParams } from 'expo-router'

import { BillEdit } from '@/features/bills/BillEdit'

export default function BillEditRoute() {
  const { billId } = useLocalSearchParams<{ billId: string }>()
  return <BillEdit key={billId} billId={billId} />
}
