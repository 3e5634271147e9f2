const expo = require('eslint-config-expo/flat')
const { defineConfig } = require('eslint/config')
const { existsSync, readdirSync } = require('node:fs')

const features = existsSync('features') ? readdirSync('features').map(name => `./features/${name}`) : []

/** The top level of a feature and of the shell may be imported from outside, their sub-folders are their own. */
const doors = [...features, './shell'].map(owner => ({
  target: ['./app', './shell', ...features].filter(folder => folder !== owner),
  from: `${owner}/*/**/*`,
  message: `Only the files directly in ${owner} are for others.`,
}))

/** Which folder may import what, so that a change in one feature stays there. */
const zones = [
  ...doors,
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

const codeEndings = ['.ts', '.tsx', '.js', '.mjs']

module.exports = defineConfig([
  { ignores: ['**/*.json', 'dist/', '.expo/', '.cache/', 'android/', 'ios/', 'node_modules/'] },
  expo,
  {
    settings: {
      'import/resolver': {
        typescript: {
          project: './tsconfig.json',
          // Pairs for phone and browser resolve to the phone's file.
          extensions: [...codeEndings.map(ending => `.native${ending}`), ...codeEndings, '.json', '.d.ts'],
        },
      },
    },
    rules: {
      'import/no-restricted-paths': ['error', { zones }],
      'import/no-cycle': 'error',
    },
  },
  {
    files: ['**/*.test.ts', '**/*.test.tsx', 'test/**'],
    rules: {
      // Fresh copies of a module are required, not imported.
      '@typescript-eslint/no-require-imports': 'off',
      // `useTestService` and its like set a file's tests up; they are no hooks of React.
      'react-hooks/rules-of-hooks': 'off',
    },
  },
])
