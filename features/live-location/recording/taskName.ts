/**
 * One name for starting, stopping and checking the location updates.
 */
export const LIVE_LOCATION_TASK = 'vl-live-location'
