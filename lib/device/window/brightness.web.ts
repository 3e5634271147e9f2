/** A page has no say in how bright the screen is. */
export function brightenScreen(): () => void {
  return () => {}
}
