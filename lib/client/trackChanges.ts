import { unlessSilent } from './whatBecameOf'

/**
 * Gives the function that picks what one form has changed of its record. The rest stays as it is by now at the service:
 * somebody else may have changed it since it was loaded. Fields that mean nothing apart are listed `together`.
 */
export function trackChanges<Body extends object>(
  loaded: Body,
  together: (keyof Body)[][] = [],
): (body: Body) => Partial<Body> {
  type Field = keyof Body
  const groupOf = (field: Field): Field[] => together.find(group => group.includes(field)) ?? [field]
  /** Sent in vain, a change may have arrived all the same: taken back in the form, it has to be sent again. */
  const sent = new Set<Field>()

  return body => {
    const isChanged = (field: Field) => sent.has(field) || JSON.stringify(body[field]) !== JSON.stringify(loaded[field])
    const fields = (Object.keys(body) as Field[]).filter(field => groupOf(field).some(isChanged))
    fields.forEach(field => sent.add(field))
    return Object.fromEntries(fields.map(field => [field, body[field]])) as Partial<Body>
  }
}

interface WholeRecord<Stored, Body, Saved> {
  bodyOf: (record: Stored) => Body
  read: () => Promise<Stored>
  write: (body: Body) => Promise<Saved>
  together?: (keyof Body)[][]
}

/** The same for a record that the service takes as a whole: the function lays the changes over it as it is by now. */
export function saveChanges<Stored, Body extends object, Saved>(
  loaded: Stored,
  { bodyOf, read, write, together }: WholeRecord<Stored, Body, Saved>,
): (body: Body) => Promise<Saved> {
  const changesIn = trackChanges(bodyOf(loaded), together)
  return async body => write({ ...bodyOf(await unlessSilent(read())), ...changesIn(body) })
}
