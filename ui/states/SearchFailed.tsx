import { ListState } from './ListState'

/** Stands in place of what was searched for: "nobody" would be a false answer. */
export const SearchFailed = ({ onRetry }: { onRetry: () => void }) => (
  <ListState failed errorTitle="Не удалось выполнить поиск" onRetry={onRetry} />
)
