/** A browser has no back key: its Back belongs to the history. */
export function useBackKey(_onPress: (() => unknown) | undefined): void {}
