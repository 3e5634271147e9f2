import { isGoneOrClosed } from '@/lib/client/api'
import { refusalMessage } from '@/lib/client/problems'
import { BigState } from '@/ui/states/BigState'

interface Props {
  title: string
  body: string
  problem: unknown
  onRetry: () => void
}

/** Stands in place of bills that can't be shown. Where the service keeps them from the viewer, trying again won't help. */
export function LoadProblem({ title, body, problem, onRetry }: Props) {
  return isGoneOrClosed(problem) ? (
    <BigState title={title} body={refusalMessage(problem)} />
  ) : (
    <BigState title={title} body={body} action="Повторить" onAction={onRetry} />
  )
}
