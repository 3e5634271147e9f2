import { Segmented } from '@/ui/choices/Segmented'

/** How the host looks at the page of their activity: as the host, or as the guests see it. */
export type HostMode = 'me' | 'guests'

const MODES: readonly { key: HostMode; label: string }[] = [
  { key: 'guests', label: 'Как видят гости' },
  { key: 'me', label: 'Как вижу я' },
]

export function HostModeSwitch({ value, onChange }: { value: HostMode; onChange: (mode: HostMode) => void }) {
  return <Segmented tabs options={MODES} value={value} onChange={onChange} />
}
