export interface PickedContact {
  /** May be empty. */
  name: string
  /** In the contact's order; some may be empty. */
  phones: string[]
}
