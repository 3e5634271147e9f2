/**
 * Cutting a text may leave half an emoji, at which `encodeURIComponent` and with it the router throw. It becomes the
 * replacement character. Left out are the invisible marks that turn round whatever is written after a name, sums too.
 * The service's texts have been through here; a typed one must be, to go into an address.
 */
export const wellFormed = (text: string): string =>
  text.replace(/[\uD800-\uDFFF]/gu, '\uFFFD').replace(/[\u202A-\u202E\u2066-\u2069]/g, '')

/** Like `slice`, but leaves out an emoji that an end would cut in two. */
export const sliceWhole = (text: string, start: number, end: number): string =>
  text.slice(start, end).replace(/^[\uDC00-\uDFFF]|[\uD800-\uDBFF]$/g, '')
