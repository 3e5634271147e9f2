/** Starts the local service: tsx service/main.ts --port 4300 --host 127.0.0.1 [--tests] [--web dist] */
import { randomBytes } from 'node:crypto'
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { dirname, resolve } from 'node:path'
import { parseArgs } from 'node:util'

import { MAIN_USERS } from './people/sample'
import { buildService } from './server'

/** Signs the sessions, so that a restart of the service signs nobody out. */
const KEY_FILE = resolve(__dirname, '../.cache/session-key')

function sessionKey(): Buffer {
  try {
    return readFileSync(KEY_FILE)
  } catch {
    const key = randomBytes(32)
    mkdirSync(dirname(KEY_FILE), { recursive: true })
    writeFileSync(KEY_FILE, key, { mode: 0o600 })
    return key
  }
}

async function start(): Promise<void> {
  const { values } = parseArgs({
    options: {
      port: { type: 'string', default: '4300' },
      host: { type: 'string', default: '127.0.0.1' },
      tests: { type: 'boolean', default: false },
      web: { type: 'string' },
    },
  })
  const { port, host, tests, web } = values
  const service = await buildService({
    tests,
    webRoot: web && resolve(web),
    key: sessionKey(),
    log: line => console.log(line),
  })
  const address = await service.listen({ port: Number(port), host })
  console.log(`
${web ? 'The app is at' : 'The service listens on'} ${address}

Sign in as
  ${MAIN_USERS.masha}   meetings, chats, bills and friends of every kind
  ${MAIN_USERS.lev}     has a past meeting to look back on before the next one
The code appears here. So does the code of any other address, which begins a new account.
`)
}

start().catch((error: NodeJS.ErrnoException & { port?: number }) => {
  console.error(
    error.code === 'EADDRINUSE' ? `Port ${error.port} is taken: choose another one with --port.` : error.message,
  )
  process.exit(1)
})
