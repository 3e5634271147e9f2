import { StyleSheet } from 'react-native'

import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { BackBar } from '@/ui/screen/BackBar'
import { StepBar } from '@/ui/steps/StepBar'

import { SEGMENTS } from './stepRules'
import type { DebriefFlow } from './useDebriefFlow'

/** Those who mark people have a way to go, and see how far they are. A guest has one page to fill. */
export function FlowHeader({ flow, subtitle }: { flow: DebriefFlow; subtitle: string }) {
  const { hasMarks, index, state, back, skip } = flow
  if (!hasMarks) return <BackBar subtitle={subtitle} onBack={back} />
  return (
    <BackBar
      onBack={back}
      center={<StepBar index={Math.min(index, SEGMENTS - 1)} total={SEGMENTS} style={styles.bar} />}
      right={<SecondaryAction size="sm" label="Пропустить" disabled={state === 'busy'} onPress={skip} />}
    />
  )
}

const styles = StyleSheet.create({ bar: { alignSelf: 'stretch' } })
