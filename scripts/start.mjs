// npm start: sets everything up, then serves the app and its local service at one address.
// npm start -- --port 5000 --host 0.0.0.0 (for a phone in the same network)
import { spawn } from 'node:child_process'
import { createServer } from 'node:net'
import { parseArgs } from 'node:util'

import { buildWeb, installPackages, ROOT, stop, WEB_BUILD } from './setup.mjs'

const FIRST_PORT = 4300
const PORTS_TRIED = 20

const { values } = parseArgs({ options: { port: { type: 'string' }, host: { type: 'string' } } })
const host = values.host ?? '127.0.0.1'

const isFree = port =>
  new Promise(resolve => {
    const probe = createServer()
    probe.once('error', () => resolve(false))
    probe.listen(port, host, () => probe.close(() => resolve(true)))
  })

async function choosePort() {
  if (values.port) {
    if (await isFree(Number(values.port))) return values.port
    stop(`Port ${values.port} is taken: give another one with --port, or leave it out to have one chosen.`)
  }
  for (let port = FIRST_PORT; port < FIRST_PORT + PORTS_TRIED; port += 1) if (await isFree(port)) return String(port)
  stop(`Ports ${FIRST_PORT} to ${FIRST_PORT + PORTS_TRIED - 1} are all taken: give a free one with --port.`)
}

await installPackages()
await buildWeb()
const port = await choosePort()
const service = spawn(
  process.execPath,
  ['--import', 'tsx', 'service/main.ts', '--port', port, '--host', host, '--web', WEB_BUILD],
  { cwd: ROOT, stdio: 'inherit' },
)
service.on('exit', code => process.exit(code ?? 0))
// Ctrl+C reaches the service too; it closes first.
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => service.kill(signal))
