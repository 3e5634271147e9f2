// Everything that decides whether a change may land: the tests, the phone's bundle, and both native projects.
import { cpSync, mkdtempSync, rmSync, symlinkSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'

import { ROOT, run } from './setup.mjs'

let passed = 0
let failed = 0

async function step(name, work) {
  const startedAt = Date.now()
  const { code, output } = await work()
  console.log(`${code === 0 ? '✔' : '✖'} ${name} (${Math.round((Date.now() - startedAt) / 1000)} s)`)
  if (code === 0) passed += 1
  else {
    failed += 1
    console.log(output)
  }
}

/** The native projects are generated in a copy, so that none stays behind in the checkout. */
async function prebuild(platform) {
  const { output: tracked } = await run('git', ['ls-files', '--cached', '--others', '--exclude-standard'])
  const copy = mkdtempSync(join(tmpdir(), 'prebuild-'))
  try {
    for (const file of tracked.trim().split('\n')) cpSync(join(ROOT, file), join(copy, file))
    symlinkSync(join(ROOT, 'node_modules'), join(copy, 'node_modules'))
    return await run('npx', ['expo', 'prebuild', '--platform', platform, '--no-install'], {
      cwd: copy,
      env: { CI: '1' },
    })
  } finally {
    rmSync(copy, { recursive: true })
  }
}

const tests = await run('npm', ['test'], { echo: true })
const [, testsPassed, testsFailed] = tests.output.match(/^(\d+) passed, (\d+) failed$/m) ?? [null, 0, 1]
passed += Number(testsPassed)
failed += Number(testsFailed)

await step('Android bundle', () => run('npm', ['run', 'build:android'], { env: { CI: '1' } }))
await step('Android project', () => prebuild('android'))
await step('iOS project', () => prebuild('ios'))

console.log(`\n${passed} passed, ${failed} failed`)
process.exit(failed > 0 ? 1 : 0)
