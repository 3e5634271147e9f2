/**
 * Cutting a text may leave half an emoji, at which `encodeURIComponent` and with it the router throw. It becomes the
 * replacement character. The service's texts have been through here; a typed one must be, to go into an address.
 */
export const wellFormed = (text: string): string => text.replace(/[\uD800-\uDFFF]/gu, '\uFFFD')
