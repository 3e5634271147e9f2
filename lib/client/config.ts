/** The build's settings as named constants. They are read once and stay for the life of the process. */
import { buildValues, DEFAULT_SERVICE_URL } from '../device/app/buildValues'

const setting = (key: string, fallback: string): string => {
  const value = buildValues[key]
  return value == null ? fallback : String(value)
}

const optionalSetting = (key: string): string | undefined => setting(key, '') || undefined

const withoutLastSlash = (url: string): string => url.replace(/\/$/, '')

export const API_BASE_URL = withoutLastSlash(setting('apiBaseUrl', DEFAULT_SERVICE_URL))
/** http gives ws, https gives wss. */
export const WS_BASE_URL = API_BASE_URL.replace(/^http/, 'ws')
export const WEB_BASE_URL = withoutLastSlash(setting('webBaseUrl', API_BASE_URL))
export const SUPPORT_EMAIL = setting('supportEmail', '').trim()
export const GOOGLE_WEB_CLIENT_ID = setting('googleWebClientId', '')
export const GOOGLE_IOS_CLIENT_ID = setting('googleIosClientId', '')
export const ANDROID_PACKAGE = setting('androidPackage', 'app.velmora')
export const GOOGLE_SIGN_IN_ENABLED = false

/** The environment named in error reports. */
export const APP_ENV = setting('APP_ENV', 'production')
/** Without it error reporting stays off. */
export const ERROR_REPORTING_KEY = optionalSetting('errorReportingKey')
export const PUSH_PROJECT_ID = optionalSetting('pushProjectId')

/** The addresses of the base map's styles in a browser; an empty one leaves the plain ground. */
export const MAP_STYLE_URLS = {
  light: setting('mapStyleLight', 'https://tiles.openfreemap.org/styles/positron'),
  dark: setting('mapStyleDark', 'https://tiles.openfreemap.org/styles/dark'),
}
export const LACKS_ANDROID_MAPS_KEY = setting('lacksAndroidMapsKey', 'false') === 'true'
