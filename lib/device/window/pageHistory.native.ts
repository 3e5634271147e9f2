const nothing = async (): Promise<void> => {}

/** Phones keep no history beside the navigator's. */
export const useForgetScreensBelow = (): (() => Promise<void>) => nothing

export const goBackBeforeReload = (): boolean => false

/** A phone's back key closes a modal without us. */
export function useBrowserBack(_onBack: () => unknown, _enabled: boolean): void {}

export function useQuestionOnUnload(_enabled: boolean): void {}

export const reloadPage = (): void => {}

export const leaveHistoryToRouter = (): void => {}
