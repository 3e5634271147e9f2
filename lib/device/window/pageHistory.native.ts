const nothing = async (): Promise<void> => {}

/** Phones keep no history beside the navigator's. */
export const useForgetScreensBelow = (): (() => Promise<void>) => nothing

export const reloadPage = (): void => {}

export const leaveHistoryToRouter = (): void => {}
