/** Only a browser's tab has a name. */
export const usePageTitle = (_title: string | undefined): void => {}
