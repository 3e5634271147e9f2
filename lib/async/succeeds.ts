/** Whether the work went through. Whoever has to tell of a failure does so in `onFailure`. */
export const succeeds = (work: Promise<unknown>, onFailure?: (error: unknown) => void): Promise<boolean> =>
  work.then(
    () => true,
    error => {
      onFailure?.(error)
      return false
    },
  )
