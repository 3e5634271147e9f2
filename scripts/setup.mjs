/**
 * What a fresh clone needs before the app can run or be tested: packages, the web build, a browser.
 * Uses Node alone, since nothing may be installed yet. Each step is skipped while its result is up to date.
 */
import { Buffer } from 'node:buffer'
import { execFileSync, spawn } from 'node:child_process'
import { createHash } from 'node:crypto'
import { existsSync, mkdirSync, readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { setTimeout } from 'node:timers/promises'
import { fileURLToPath } from 'node:url'
import { gzipSync } from 'node:zlib'

export const ROOT = dirname(dirname(fileURLToPath(import.meta.url)))
export const WEB_BUILD = join(ROOT, 'dist')
const STAMPS = join(ROOT, '.cache')
const OLDEST_NODE = JSON.parse(readFileSync(join(ROOT, 'package.json'), 'utf8')).engines.node.replace('>=', '')

/** Ends with one clear sentence: what is wrong and what helps. */
export function stop(sentence) {
  console.error(`\n✖ ${sentence}`)
  process.exit(1)
}

/**
 * Runs a command of the project; gives its exit code and what it printed.
 * @param {string} command
 * @param {string[]} args
 * @param {{ cwd?: string, env?: Record<string, string>, echo?: boolean }} [options]
 * @returns {Promise<{ code: number, output: string }>}
 */
export function run(command, args, { cwd = ROOT, env, echo = false } = {}) {
  return new Promise(resolve => {
    const child = spawn(command, args, {
      cwd,
      env: { ...process.env, ...env },
      stdio: ['ignore', 'pipe', 'pipe'],
      shell: process.platform === 'win32',
    })
    const printed = []
    for (const stream of [child.stdout, child.stderr]) {
      stream.on('data', chunk => {
        printed.push(chunk)
        if (echo) process.stdout.write(chunk)
      })
    }
    child.on('error', error => resolve({ code: 1, output: error.message }))
    child.on('close', code => resolve({ code: code ?? 1, output: Buffer.concat(printed).toString() }))
  })
}

function* filesOf(path) {
  if (!statSync(path).isDirectory()) yield path
  else for (const name of readdirSync(path).sort()) yield* filesOf(join(path, name))
}

function fingerprint(files, settings = {}) {
  const hash = createHash('sha256').update(JSON.stringify(settings))
  for (const file of files) hash.update(file.slice(ROOT.length)).update(readFileSync(file))
  return hash.digest('hex')
}

/** Does the work unless its last success saw the same files and its result is still there. */
async function onceFor(name, print, result, work) {
  const stamp = join(STAMPS, name)
  if (existsSync(result) && existsSync(stamp) && readFileSync(stamp, 'utf8') === print) return
  await work()
  mkdirSync(STAMPS, { recursive: true })
  writeFileSync(stamp, print)
}

export async function installPackages() {
  if (process.versions.node.localeCompare(OLDEST_NODE, 'en', { numeric: true }) < 0) {
    stop(`Node ${OLDEST_NODE} or newer is needed, this is ${process.version}: install it and try again.`)
  }
  const print = fingerprint([join(ROOT, 'package-lock.json'), ...filesOf(join(ROOT, 'patches'))])
  await onceFor('packages', print, join(ROOT, 'node_modules'), async () => {
    console.log('Installing packages, this takes a few minutes the first time…')
    const { code, output } = await run('npm', ['ci', '--no-audit', '--no-fund'])
    if (code !== 0) stop(`The packages could not be installed. Check the network and try again.\n\n${output}`)
  })
}

const GENERATED = ['.cache', '.expo', '.git', 'android', 'dist', 'expo-env.d.ts', 'ios', 'node_modules']
/** Folders that the app is not made of. */
const AROUND_THE_APP = ['.ci', 'CONTRIBUTING.md', 'README.md', 'bench', 'e2e', 'gallery', 'scripts', 'service', 'test']
/** Read by `app.config.ts`. */
const BUILD_SETTINGS = [
  'API_BASE_URL',
  'APP_ENV',
  'APP_ROOT',
  'ERROR_REPORTING_KEY',
  'MAP_STYLE_DARK',
  'MAP_STYLE_LIGHT',
  'SUPPORT_EMAIL',
  'WEB_BASE_URL',
]

export async function buildWeb() {
  const sources = readdirSync(ROOT)
    .filter(name => !GENERATED.includes(name) && !AROUND_THE_APP.includes(name))
    .sort()
    .flatMap(name => [...filesOf(join(ROOT, name))])
    .filter(file => !file.includes('.test.'))
  const print = fingerprint(
    sources,
    BUILD_SETTINGS.map(name => process.env[name]),
  )
  await onceFor('web', print, WEB_BUILD, async () => {
    console.log('Building the app for the browser, about half a minute…')
    const { code, output } = await run('npx', ['expo', 'export', '--platform', 'web'], { env: { CI: '1' } })
    if (code !== 0) stop(`The app could not be built for the browser.\n\n${output}`)
    // The service sends these instead: over a slow line the first visit waits for the script.
    for (const file of filesOf(WEB_BUILD)) {
      if (/\.(css|js|ttf)$/.test(file)) writeFileSync(`${file}.gz`, gzipSync(readFileSync(file)))
    }
  })
}

const BROWSERS = [
  'chromium',
  'chromium-browser',
  'google-chrome',
  'google-chrome-stable',
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
]

/** The browser for end-to-end tests: the one named by CHROMIUM, else an installed one. */
export function findChromium() {
  for (const name of [process.env.CHROMIUM, ...BROWSERS]) {
    if (!name) continue
    if (name.includes('/')) {
      if (existsSync(name)) return name
      continue
    }
    try {
      return execFileSync('which', [name], { encoding: 'utf8', stdio: ['ignore', 'pipe', 'ignore'] }).trim()
    } catch {}
  }
  return undefined
}

export async function installChromium() {
  if (findChromium()) return
  if (existsSync('/etc/debian_version') && process.getuid?.() === 0) {
    console.log('Installing Chromium for the end-to-end tests…')
    // A fresh machine may be updating itself, and hold the locks for a while.
    for (const endsAt = Date.now() + 120_000; Date.now() < endsAt; await setTimeout(5000)) {
      await run('apt-get', ['update', '-qq'])
      const env = { DEBIAN_FRONTEND: 'noninteractive' }
      const { code } = await run('apt-get', ['install', '-y', '-qq', 'chromium'], { env })
      if (code === 0) break
    }
  }
  if (!findChromium()) {
    stop('The end-to-end tests need Chromium or Chrome: install one, or name its path in CHROMIUM.')
  }
}
