/** One line of a toast: titles carry no full stop of their own, messages end with theirs. */
export const toastText = (title: string, message?: string): string => (message ? `${title}. ${message}` : title)
