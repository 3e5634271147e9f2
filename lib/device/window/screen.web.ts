/** A browser's window belongs to the person: a page neither turns it nor colours its bars. */
export const lockUpright = async (): Promise<void> => {}

export const turnFreely = async (): Promise<void> => {}

export const styleNavigationBar = (_buttons: 'dark' | 'light'): void => {}
