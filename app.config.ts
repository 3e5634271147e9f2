import type { ExpoConfig } from 'expo/config'

const { env } = process

/** Another folder of routes, for looking at controls side by side: `APP_ROOT=gallery npx expo start --web`. */
const root = env.APP_ROOT

const config: ExpoConfig = {
  name: 'Velmora',
  slug: 'velmora',
  scheme: 'vl-app',
  version: '1.0.0',
  userInterfaceStyle: 'automatic',
  android: { package: 'app.velmora' },
  ios: { bundleIdentifier: 'app.velmora', supportsTablet: true },
  web: { output: 'single', bundler: 'metro' },
  plugins: [['expo-router', { root }]],
  experiments: { typedRoutes: !root, reactCompiler: true },
  extra: {
    apiBaseUrl: env.API_BASE_URL,
    webBaseUrl: env.WEB_BASE_URL,
  },
}

export default config
