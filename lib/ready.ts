/**
 * Screens that are still being written. Whatever leads to one stays out of sight until it stands;
 * its entry here goes with it.
 */
export const READY = {
} as const satisfies Record<string, boolean>
