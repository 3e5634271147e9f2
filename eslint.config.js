const expo = require('eslint-config-expo/flat')
const { defineConfig } = require('eslint/config')

/** Which folder may import what, so that a change in one feature stays there. */
const zones = [
  { target: './lib', from: ['./app', './shell', './features', './service'], message: 'lib/ knows no screens.' },
  {
    target: './lib',
    from: './ui',
    except: ['./theme.ts', './toast.native.ts', './toast.web.ts'],
    message: 'Of ui/, lib/ may use the theme and the toast only.',
  },
  { target: './ui', from: ['./app', './shell', './features', './service'], message: 'ui/ knows no screens.' },
  {
    target: ['./app', './ui', './shell', './features'],
    from: './service',
    message: 'The app reaches the service over HTTP only.',
  },
  { target: ['./ui', './shell', './features', './lib'], from: './app', message: 'Open another screen by its address.' },
]

module.exports = defineConfig([
  { ignores: ['dist/', '.expo/', '.cache/', 'android/', 'ios/', 'node_modules/'] },
  expo,
  {
    settings: {
      'import/resolver': { typescript: { project: './tsconfig.json' } },
    },
    rules: {
      'import/no-restricted-paths': ['error', { zones }],
      'import/no-cycle': 'error',
    },
  },
])
