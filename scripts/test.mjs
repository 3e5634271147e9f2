// npm test: sets everything up, then runs every check. Prints what a failed one said, and how many tests passed.
import { buildWeb, installChromium, installPackages, run } from './setup.mjs'

/** A check counts as one test, unless it tells how many it ran. */
const CHECKS = [
  { name: 'Formatting', command: 'npm run format:check' },
  { name: 'Lint', command: 'npm run lint' },
  { name: 'Types', command: 'npm run types' },
  {
    name: 'Unit and component tests',
    command: 'npm run test:unit',
    passed: /Tests:.*?(\d+) passed/,
    failed: /Tests:.*?(\d+) failed/,
  },
]
const END_TO_END = {
  name: 'End-to-end tests',
  command: 'npm run test:e2e',
  passed: /^. pass (\d+)/m,
  failed: /^. fail (\d+)/m,
}

const count = (pattern, output) => Number(pattern && output.match(pattern)?.[1]) || 0

async function check({ name, command, passed, failed }) {
  const startedAt = Date.now()
  const [program, ...args] = command.split(' ')
  const { code, output } = await run(program, args)
  const seconds = Math.round((Date.now() - startedAt) / 1000)
  console.log(`${code === 0 ? '✔' : '✖'} ${name} (${seconds} s)`)
  if (code !== 0) console.log(output)
  const ok = count(passed, output) || (code === 0 ? 1 : 0)
  return { passed: ok, failed: code === 0 ? 0 : count(failed, output) || 1 }
}

async function runTests() {
  await installChromium()
  console.log('Running the checks…')
  const results = await Promise.all(CHECKS.map(check))
  await buildWeb()
  results.push(await check(END_TO_END))
  const sum = key => results.reduce((total, result) => total + result[key], 0)
  return { passed: sum('passed'), failed: sum('failed') }
}

await installPackages()
const { passed, failed } = await runTests()
console.log(`\n${passed} passed, ${failed} failed`)
process.exit(failed > 0 ? 1 : 0)
