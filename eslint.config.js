/**
 * Builds the ESLint configuration: it guards the borders between folders, sends screens to the
 * wrappers of ui/ and lib/, and bars what phones lack. The constants above prepare zones, lists of
 * restrictions and an adapted copy of Expo's rules; the export at the end hands them out by file
 * pattern. Where several blocks set the same rule for a file, the options of the last one replace
 * the earlier ones whole, so the order of the blocks matters and shared lists are spread in again.
 * The features are read from the disk on loading, so a new one gets its borders without an edit
 * here.
 */
const expo = require('eslint-config-expo/flat')
const { defineConfig } = require('eslint/config')
const { existsSync, readdirSync } = require('node:fs')

/**
 * Each entry becomes a path such as ./features/activity, the form that the zones below compare.
 * The path is relative to the working directory, and where that has no features/ the list is empty
 * instead of the configuration failing to load.
 */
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
    except: ['./theme.ts', './toast'],
    message: 'Of ui/, lib/ may use the theme and the toast only.',
  },
  { target: './ui', from: ['./app', './shell', './features', './service'], message: 'ui/ knows no screens.' },
  {
    target: ['./app', './ui', './shell', './features'],
    from: './service',
    message: 'The app reaches the service over HTTP only.',
  },
  { target: ['./ui', './shell', './features', './lib'], from: './app', message: 'Open another screen by its address.' },
  {
    target: './features',
    from: './shell',
    except: ['./PendingPicks.tsx'],
    message: 'Of the shell, features may use the pending picks only. Move what both need to ui/ or lib/.',
  },
  {
    target: './service',
    from: ['./app', './shell', './features', './ui'],
    message: 'The service shares only the records and pure rules of lib/ with the app.',
  },
]

/**
 * Here the platform's own parts are barred in favour of WRAPPED, and fetch in favour of api. lib/
 * and ui/ are not in the list because the wrappers are built there: of WRAPPED, they are refused
 * only KeyboardAvoidingView.
 */
const SCREENS = ['app/**', 'shell/**', 'features/**']
/**
 * Blocks for the app's code leave these out, and the last block of the export gives them rules of
 * their own. Whatever lies in test/ counts as a test, helpers included; elsewhere the ending of
 * the name decides.
 */
const TESTS = ['**/*.test.ts', '**/*.test.tsx', 'test/**']

/** What screens take from ui/ and lib/ in place of the platform's own. */
const WRAPPED = {
  Pressable: 'Use Pressable of ui/, or one of its buttons: it has a spoken name and ignores a second tap.',
  Text: 'Use Text of ui/: it caps the font scale.',
  Alert: 'Use askUser of lib/device/dialogs/: browsers have no Alert.',
  Platform: 'Put the difference into a pair of .native and .web files in lib/device/ or ui/.',
  KeyboardAvoidingView: 'Use Screen of ui/, which stands on the keyboard: this one overwrites its own bottom padding.',
  Linking: "Use openLink of lib/device/links/: in a browser Linking replaces the app's own tab.",
}

/**
 * One entry for each name, because an entry has a single message and each component has its own
 * advice. ofReactNative('Text') bars the import of Text from react-native with the text found
 * under WRAPPED.Text, so a name must be a key there; other imports from the package stay allowed.
 */
const ofReactNative = name => ({ name: 'react-native', importNames: [name], message: WRAPPED[name] })

/**
 * Shared by the block for lib/ and ui/ and the one for screens. Tests are left out of both, so
 * they may go on importing their helpers through these paths.
 */
const notOfTheApp = {
  group: ['@/test/*', '@/gallery/*'],
  message: 'The app is built without test/ and gallery/. Move what it needs to lib/ or ui/.',
}

/**
 * The wrapper itself has to import the package, which is why the block for lib/ and ui/ leaves out
 * lib/client/network.ts. That exempts the file from the block's other import limits too.
 */
const netInfo = {
  group: ['@react-native-community/netinfo'],
  message: 'Use lib/client/network.ts: it configures NetInfo, which drops the listeners of anybody who came first.',
}

/** To the typed routes, whatever follows an id in a string is a part of that id. */
const wordAfterId = {
  selector: String.raw`:not(TaggedTemplateExpression) > TemplateLiteral[quasis.0.value.raw=/^\x2F[\w-]+\x2F$/][quasis.1.value.raw=/^\x2F/]`,
  message:
    "Write { pathname: '/activity/[id]/members', params: { id } }: in a string, a wrong word after the id compiles.",
}

/** What the types, Jest and browsers have, so that only a phone would fail: most of it its engine, Hermes, lacks. */
const lackedByPhones = {
  properties: [
    { property: 'toSorted', message: 'Phones lack it. Write [...list].sort().' },
    { property: 'toReversed', message: 'Phones lack it. Write [...list].reverse().' },
    { property: 'toSpliced', message: 'Phones lack it. Splice a copy, or join two slices.' },
    { object: 'Object', property: 'groupBy', message: 'Phones lack it. Fill a Map in a loop.' },
    { object: 'Map', property: 'groupBy', message: 'Phones lack it. Fill a Map in a loop.' },
    { object: 'Array', property: 'fromAsync', message: 'Phones lack it. Await in a loop, or use Promise.all.' },
    { object: 'Promise', property: 'withResolvers', message: 'Phones lack it. Keep resolve of new Promise().' },
    { object: 'Promise', property: 'try', message: 'Phones lack it. Call an async function.' },
    { object: 'AbortSignal', message: 'Phones lack its functions. Use an AbortController, with a timer if need be.' },
    { property: 'throwIfAborted', message: 'Phones lack it. Ask signal.aborted.' },
    {
      object: 'Intl',
      allowProperties: ['Collator', 'DateTimeFormat', 'NumberFormat'],
      message: 'Phones lack it. Use lib/text/, which has plural() and the like.',
    },
  ],
  globals: [
    { name: 'crypto', message: 'Phones lack it. Use Math.random() for ids; secrets come from the service.' },
    { name: 'FinalizationRegistry', message: 'Phones lack it. Clean up where the owner ends, as in an effect.' },
  ],
  syntax: [
    {
      selector: 'CallExpression[callee.property.name="with"][arguments.length=2]',
      message: 'Phones lack with() of lists. Change a copy, or use map().',
    },
    {
      selector:
        'CallExpression[callee.property.name=/^(map|filter|take|drop|flatMap|reduce|toArray|forEach|some|every|find)$/]' +
        '[callee.object.callee.property.name=/^(keys|values|entries|matchAll)$/][callee.object.callee.object.name!="Object"]',
      message: 'Phones lack these methods of iterators. Make a list first: [...map.values()].map().',
    },
    {
      selector:
        'MemberExpression[property.name="reason"]:matches([object.name=/signal$/i], [object.property.name=/signal$/i])',
      message: 'On phones a signal has no reason. Keep it beside the AbortController.',
    },
    { selector: 'Literal[regex.flags=/v/]', message: 'Phones lack the flag v. Use u.' },
    {
      selector:
        'JSXOpeningElement[name.name="View"] > :matches(' +
        'JSXAttribute[name.name="aria-live"], JSXAttribute[name.name="role"][value.value=/^(alert|status)$/])',
      message:
        'Use LiveRegion (ui/states/): Android reads nothing out for a role, and drops a view that draws nothing.',
    },
  ],
}

/**
 * Finds waitFor(() => expect(screen.queryByText('x')).toBeNull()): the object of toBeNull is the
 * call of expect, and its first argument must be a call of a method whose name starts with query.
 * The space in the selector means any depth, so the shape of the callback does not matter.
 * toBeNull on other values, or outside waitFor, is left alone.
 */
const waitedToBeNull = {
  selector:
    'CallExpression[callee.name="waitFor"] MemberExpression[property.name="toBeNull"][object.arguments.0.callee.property.name=/^query/]',
  message: 'Write .not.toBeOnTheScreen(): each failed try of toBeNull prints the whole tree, for seconds.',
}

/**
 * The resolver tries endings in the order given. Below, the list is used twice, first with .native
 * before each ending and then plain, so for a pair such as links.native.ts and links.web.ts an
 * import of links finds the former.
 */
const codeEndings = ['.ts', '.tsx', '.js', '.mjs']

/**
 * Only plain JavaScript needs the list of globals, TypeScript knows its own. `import/no-cycle` serialises that list at
 * every import that it follows, which took a quarter of the whole run.
 */
const expoRules = expo.flatMap(config => {
  // Takes the globals out and keeps the remaining language options, such as the parser, for use
  // without them. A config with no language options gives an empty object here and goes through
  // the next line untouched.
  const { globals, ...languageOptions } = config.languageOptions ?? {}
  // A config without globals has nothing to split, and one with `files` of its own has already
  // been limited to some files, so both pass as they are.
  if (!globals || config.files) return config
  // One config becomes two, which flatMap puts into the list side by side: the first applies as
  // widely as before but without the globals, the second gives them back to .js and .mjs only.
  // languageOptions must come after the spread, or the old ones with the globals would win.
  return [
    { ...config, languageOptions },
    { files: ['**/*.js', '**/*.mjs'], languageOptions: { globals } },
  ]
})

// defineConfig flattens nested lists, so expoRules can stand here as one item, and an entry with
// nothing but `ignores` takes its files out of the whole run. A screen such as
// features/activity/Checkin.tsx meets the block for phones first and the one for screens later:
// the later one replaces the restricted globals and syntax, hence repeats them, while the
// restricted properties, which it does not set, stay in force from the earlier block. A new list
// for a rule that is already set has to keep to the same pattern.
module.exports = defineConfig([
  { ignores: ['**/*.json', 'dist/', '.expo/', '.cache/', 'android/', 'ios/', 'node_modules/'] },
  expoRules,
  {
    settings: {
      // What the packages export is checked by the types, and no circle leads through them.
      'import/ignore': ['node_modules'],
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
  { files: ['**/*.ts', '**/*.tsx'], rules: { '@typescript-eslint/no-explicit-any': 'error' } },
  {
    files: ['**/*.ts', '**/*.tsx'],
    // Some tests import their fakes first.
    ignores: TESTS,
    rules: {
      'import/order': [
        'error',
        {
          groups: [['builtin', 'external'], 'internal', 'parent', 'sibling'],
          pathGroups: [{ pattern: '@/**', group: 'internal' }],
          pathGroupsExcludedImportTypes: [],
          alphabetize: { order: 'asc', caseInsensitive: true },
        },
      ],
    },
  },
  {
    files: ['lib/**', 'ui/**'],
    ignores: [...TESTS, 'lib/client/network.ts'],
    rules: {
      'no-restricted-imports': [
        'error',
        { paths: [ofReactNative('KeyboardAvoidingView')], patterns: [notOfTheApp, netInfo] },
      ],
    },
  },
  {
    files: ['app/**', 'features/**', 'lib/**', 'modules/**/*.ts', 'shell/**', 'ui/**', 'index.ts'],
    ignores: [...TESTS, '**/*.web.*', 'ui/map/browser/**'],
    rules: {
      'no-restricted-properties': ['error', ...lackedByPhones.properties],
      'no-restricted-globals': ['error', ...lackedByPhones.globals],
      'no-restricted-syntax': ['error', ...lackedByPhones.syntax],
    },
  },
  {
    files: SCREENS,
    ignores: TESTS,
    rules: {
      'no-restricted-imports': [
        'error',
        {
          paths: Object.keys(WRAPPED).map(ofReactNative),
          patterns: [notOfTheApp, netInfo, { group: ['expo-linking', 'expo-web-browser'], message: WRAPPED.Linking }],
        },
      ],
      'no-restricted-globals': [
        'error',
        // A later list replaces an earlier one.
        ...lackedByPhones.globals,
        { name: 'fetch', message: 'Use api of lib/client/: it knows the address, the token and the time-outs.' },
      ],
      'no-restricted-syntax': ['error', ...lackedByPhones.syntax, wordAfterId],
    },
  },
  {
    files: TESTS,
    rules: {
      // Fresh copies of a module are required, not imported.
      '@typescript-eslint/no-require-imports': 'off',
      // `useTestService` and its like set a file's tests up; they are no hooks of React.
      'react-hooks/rules-of-hooks': 'off',
      'no-restricted-syntax': ['error', waitedToBeNull],
    },
  },
])
