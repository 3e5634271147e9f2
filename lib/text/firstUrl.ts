/** The link that a post gets its preview from. Narrower than what `LinkText` makes tappable: "www." alone is none. */
export const firstUrl = (text: string): string | null =>
  /https?:\/\/[^\s<>"']+/i.exec(text)?.[0].replace(/[.,;:!?)\]]+$/, '') ?? null
