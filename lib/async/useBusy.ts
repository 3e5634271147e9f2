import { useState } from 'react'

/** Whether work is under way, for a spinner or a locked form, and the way to run that work. */
export function useBusy(): [isBusy: boolean, whileBusy: <Result>(work: () => Promise<Result>) => Promise<Result>] {
  const [isBusy, setIsBusy] = useState(false)

  function whileBusy<Result>(work: () => Promise<Result>): Promise<Result> {
    setIsBusy(true)
    return work().finally(() => setIsBusy(false))
  }

  return [isBusy, whileBusy]
}
