/** Runs a sign-out to its end, whatever fails or hangs on the way. */
import { withinTime } from '../async/waiting'

interface SignOutStep {
  name: string
  run: () => unknown
}

interface TimedSignOutStep extends SignOutStep {
  /** After this the next step begins; this one goes on unobserved. */
  timeoutMs: number
}

/** "ok", or "error" when the step fails or throws. */
async function outcomeOf({ run }: SignOutStep): Promise<'ok' | 'error'> {
  try {
    await run()
    return 'ok'
  } catch {
    return 'error'
  }
}

/** Answers how each step ended, as "name: outcome". The final steps have all the time they need. */
export async function runSignOut(
  steps: TimedSignOutStep[],
  finals: SignOutStep[],
  log?: (line: string) => void,
): Promise<string[]> {
  const outcomes: string[] = []
  for (const step of steps) {
    const startedAt = Date.now()
    const outcome = `${step.name}: ${await withinTime(outcomeOf(step), step.timeoutMs, 'timeout')}`
    outcomes.push(outcome)
    log?.(`[signout] ${outcome} ${Date.now() - startedAt} мс`)
  }
  for (const step of finals) {
    const outcome = `${step.name}: ${await outcomeOf(step)}`
    outcomes.push(outcome)
    log?.(`[signout] ${outcome}`)
  }
  return outcomes
}
