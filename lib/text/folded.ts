/** A text as searches compare it: people type neither capital letters nor «ё». Each letter keeps its place. */
export const folded = (text: string): string => text.toLowerCase().replaceAll('ё', 'е')
