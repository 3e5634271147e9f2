import { Component, type PropsWithChildren, type ReactElement } from 'react'

import { forgetCopies } from '@/lib/storage/copies'
import { reportError } from '@/lib/telemetry/reports'
import { BigState } from '@/ui/states/BigState'
import { LiveRegion } from '@/ui/states/LiveRegion'
import { useTheme } from '@/ui/theme'

/** Stands in for what could not be drawn, and offers to try again without the stored copies that may be the cause. */
export class CrashBoundary extends Component<PropsWithChildren, { hasCrashed: boolean }> {
  override state = { hasCrashed: false }

  static getDerivedStateFromError = () => ({ hasCrashed: true })

  override componentDidCatch(error: unknown) {
    reportError(error, { tags: { kind: 'render' } })
  }

  retry = async () => {
    await forgetCopies()
    this.setState({ hasCrashed: false })
  }

  override render() {
    return this.state.hasCrashed ? <Crashed onRetry={this.retry} /> : this.props.children
  }
}

/** A navigator's `screenLayout`: each screen fails alone, and the ways to the others stay. */
export const withCrashBoundary = ({ children }: { children: ReactElement }) => <CrashBoundary>{children}</CrashBoundary>

function Crashed({ onRetry }: { onRetry: () => Promise<void> }) {
  const { bg } = useTheme()
  return (
    <LiveRegion style={{ flex: 1, backgroundColor: bg }}>
      <BigState
        title="Не удалось показать экран"
        body="Попробуйте ещё раз: мы загрузим всё заново."
        action="Повторить"
        onAction={onRetry}
      />
    </LiveRegion>
  )
}
