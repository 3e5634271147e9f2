import type { ExpoConfig } from 'expo/config'
import { AndroidConfig, withAndroidManifest, withInfoPlist } from 'expo/config-plugins'

const { env } = process

/** Another folder of routes, for looking at controls side by side: `APP_ROOT=gallery/controls npx expo start --web`. */
const root = env.APP_ROOT

const ACCENT = '#E4FF1A'
const PACKAGE = env.ANDROID_PACKAGE ?? 'app.velmora'

/** Shared links open the app where it is installed, once this site names it as its own. */
const site = new URL(env.WEB_BASE_URL ?? env.API_BASE_URL ?? 'http://127.0.0.1')
const hasLinks = site.protocol === 'https:'
const LINKED_PATHS = ['/a/', '/c/', '/u/', '/i/', '/list/', '/auth/open']

/** A release reaches addresses without encryption only when the backend's own is one, as that of the local service. */
const isPlain = env.API_BASE_URL?.startsWith('http://') ?? false

const LOCATION_REASON = 'Покажем встречи рядом с вами и отметим, что вы пришли.'
const LIVE_LOCATION_REASON =
  'Во время встречи участники видят, кто где, даже когда приложение закрыто. Включаете это вы сами.'
const MOTION_REASON = 'Приложение не следит за вашими движениями.'
const CAMERA_REASON = 'Снимайте фото для профиля, встреч и чатов и отмечайте гостей по коду.'
const PHOTOS_REASON = 'Выбирайте фото для профиля, встреч и чатов.'
const CONTACTS_REASON = 'Выберите, кому послать приглашение по SMS. Список контактов мы не забираем.'
const SAVE_PHOTOS_REASON = 'Сохраняйте фото со встреч в галерею.'

const config: ExpoConfig = {
  name: 'Velmora',
  slug: 'velmora',
  scheme: 'vl-app',
  version: '1.0.0',
  // Phones stay upright, tablets turn: the app locks it by the window's size.
  orientation: 'default',
  userInterfaceStyle: 'automatic',
  icon: './assets/icon.png',
  android: {
    package: PACKAGE,
    versionCode: Number(env.VERSION_CODE ?? 1),
    // The service keeps all that matters. Tasks, reminders and answers to permissions mean nothing on the next phone.
    allowBackup: false,
    googleServicesFile: env.GOOGLE_SERVICES_FILE,
    adaptiveIcon: {
      foregroundImage: './assets/adaptive-icon.png',
      monochromeImage: './assets/monochrome-icon.png',
      backgroundColor: ACCENT,
    },
    permissions: [
      // To offer the newest version to people who have the app from our site.
      'android.permission.REQUEST_INSTALL_PACKAGES',
      // Without it the system closes the question about work in the background at once.
      'android.permission.REQUEST_IGNORE_BATTERY_OPTIMIZATIONS',
    ],
    blockedPermissions: [
      // The contacts' plugin asks for it, but the app only reads the one contact that is picked.
      'android.permission.WRITE_CONTACTS',
      // The brightness' plugin asks for it, but the app only brightens its own window.
      'android.permission.WRITE_SETTINGS',
      // The project's template asks for it, but the app draws nothing over others.
      'android.permission.SYSTEM_ALERT_WINDOW',
      // NetInfo asks for it to name the Wi-Fi, but the app only wants to know whether it is online.
      'android.permission.ACCESS_WIFI_STATE',
    ],
    intentFilters: hasLinks
      ? [
          {
            action: 'VIEW',
            autoVerify: true,
            category: ['BROWSABLE', 'DEFAULT'],
            data: LINKED_PATHS.map(pathPrefix => ({ scheme: 'https', host: site.host, pathPrefix })),
          },
        ]
      : [],
  },
  ios: {
    bundleIdentifier: PACKAGE,
    buildNumber: env.VERSION_CODE,
    supportsTablet: true,
    associatedDomains: hasLinks ? [`applinks:${site.host}`] : undefined,
    infoPlist: {
      CFBundleDevelopmentRegion: 'ru',
      ...(isPlain && { NSAppTransportSecurity: { NSAllowsArbitraryLoads: true } }),
    },
  },
  web: { output: 'single', bundler: 'metro', lang: 'ru', favicon: './assets/favicon.png' },
  plugins: [
    ['expo-router', { root }],
    [
      'expo-splash-screen',
      {
        image: './assets/splash.png',
        imageWidth: 140,
        backgroundColor: ACCENT,
        dark: { image: './assets/splash-dark.png', backgroundColor: '#101010' },
      },
    ],
    [
      'expo-location',
      {
        // The package can read motion data, so Apple wants to know why. The app never asks.
        motionUsagePermission: MOTION_REASON,
        locationWhenInUsePermission: LOCATION_REASON,
        locationAlwaysPermission: LIVE_LOCATION_REASON,
        locationAlwaysAndWhenInUsePermission: LIVE_LOCATION_REASON,
        isAndroidBackgroundLocationEnabled: true,
        isAndroidForegroundServiceEnabled: true,
        isIosBackgroundLocationEnabled: true,
      },
    ],
    [
      'expo-image-picker',
      { photosPermission: PHOTOS_REASON, cameraPermission: CAMERA_REASON, microphonePermission: false },
    ],
    [
      'expo-media-library',
      { photosPermission: PHOTOS_REASON, savePhotosPermission: SAVE_PHOTOS_REASON, granularPermissions: ['photo'] },
    ],
    [
      'expo-notifications',
      {
        icon: './assets/notification-icon.png',
        color: ACCENT,
        // For the pushes that Android shows by itself.
        defaultChannel: 'default',
        enableBackgroundRemoteNotifications: true,
      },
    ],
    // Otherwise Android lays its own shade under the bar, and the style of its buttons has no effect.
    ['expo-navigation-bar', { enforceContrast: false }],
    ['expo-camera', { cameraPermission: CAMERA_REASON, microphonePermission: false, recordAudioAndroid: false }],
    // News go on playing in the background; nothing is ever recorded.
    ['expo-audio', { enableBackgroundPlayback: true, microphonePermission: false, recordAudioAndroid: false }],
    ['react-native-maps', { androidGoogleMapsApiKey: env.ANDROID_MAPS_KEY }],
    ['expo-contacts', { contactsPermission: CONTACTS_REASON }],
    ['expo-secure-store', { faceIDPermission: false }],
    'expo-sqlite',
    'expo-sharing',
    'expo-web-browser',
    'expo-screen-orientation',
    '@react-native-community/datetimepicker',
  ],
  experiments: { reactCompiler: true, typedRoutes: true },
  extra: {
    APP_ENV: env.APP_ENV,
    apiBaseUrl: env.API_BASE_URL,
    webBaseUrl: env.WEB_BASE_URL,
    supportEmail: env.SUPPORT_EMAIL,
    googleWebClientId: env.GOOGLE_WEB_CLIENT_ID,
    googleIosClientId: env.GOOGLE_IOS_CLIENT_ID,
    androidPackage: PACKAGE,
    errorReportingKey: env.ERROR_REPORTING_KEY,
    pushProjectId: env.PUSH_PROJECT_ID,
    mapStyleLight: env.MAP_STYLE_LIGHT,
    mapStyleDark: env.MAP_STYLE_DARK,
    lacksAndroidMapsKey: !env.ANDROID_MAPS_KEY,
  },
}

const withPlainAddresses = (app: ExpoConfig): ExpoConfig =>
  withAndroidManifest(app, project => {
    const application = AndroidConfig.Manifest.getMainApplicationOrThrow(project.modResults)
    application.$['android:usesCleartextTraffic'] = `${isPlain}`
    return project
  })

/** The task manager's plugin adds "fetch", but only positions and pushes wake the app. */
const withoutFetch = (app: ExpoConfig): ExpoConfig =>
  withInfoPlist(app, project => {
    const plist = project.modResults
    plist.UIBackgroundModes = plist.UIBackgroundModes?.filter(mode => mode !== 'fetch')
    return project
  })

export default withPlainAddresses(withoutFetch(config))
