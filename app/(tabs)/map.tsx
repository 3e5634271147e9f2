import { UnfinishedTab } from '@/shell/UnfinishedTab'

export default function MapTab() {
  return <UnfinishedTab name="map" />
}
