/** Takes query strings and fragments out of error reports before they leave the device: they hold places and codes. */

type Bag = Record<string, unknown>

const isBag = (value: unknown): value is Bag => typeof value === 'object' && value !== null

const CUT_KEYS = ['url', 'to', 'from', 'path', 'http.url']
const REMOVED_KEYS = ['http.query', 'http.fragment']

/** A text up to its first "?" or "#"; any other value as it is. */
export const scrubUrl = <T>(value: T): T =>
  typeof value === 'string' ? (value.replace(/[?#][\s\S]*$/, '') as T & string) : value

/** A text without the runs that begin with "?" or "#"; any other value as it is. */
export const scrubDescription = <T>(value: T): T =>
  typeof value === 'string' ? (value.replace(/[?#]\S*/g, '') as T & string) : value

export function scrubBag(bag: unknown): void {
  if (!isBag(bag)) return
  for (const key of CUT_KEYS) if (key in bag) bag[key] = scrubUrl(bag[key])
  for (const key of REMOVED_KEYS) delete bag[key]
}

export function scrubBreadcrumb<T>(breadcrumb: T): T {
  if (isBag(breadcrumb)) {
    scrubBag(breadcrumb.data)
    const crumb: Bag = breadcrumb
    if (typeof crumb.message === 'string') crumb.message = scrubDescription(crumb.message)
  }
  return breadcrumb
}

/** For error events and performance transactions alike. Changes the event in place and never drops it. */
export function scrubEvent<T>(event: T): T {
  if (!isBag(event)) return event
  const { request, extra, breadcrumbs, spans, contexts }: Bag = event
  if (isBag(request)) {
    request.url = scrubUrl(request.url)
    delete request.query_string
  }
  scrubBag(extra)
  const fields: Bag = event
  if (typeof fields.transaction === 'string') fields.transaction = scrubDescription(fields.transaction)
  if (Array.isArray(breadcrumbs)) breadcrumbs.forEach(scrubBreadcrumb)
  if (Array.isArray(spans)) {
    for (const span of spans) {
      if (!isBag(span)) continue
      span.description = scrubDescription(span.description)
      scrubBag(span.data)
    }
  }
  if (isBag(contexts) && isBag(contexts.trace)) scrubBag(contexts.trace.data)
  return event
}
