import { routeFromDeepLink } from '@/lib/text/links'

/**
 * The router decodes the query of a link with the app's own scheme twice, which turns the "+" of an e-mail address into
 * a blank (`fromDeepLink` in expo-router 56). A plain route it decodes once.
 */
export const redirectSystemPath = ({ path }: { path: string }): string => routeFromDeepLink(path) ?? path
