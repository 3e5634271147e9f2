/** The exported web app, from the same origin as the REST service. */
import files from '@fastify/static'
import type { IncomingMessage } from 'node:http'

import type { Service } from './routing'

/**
 * Pages and calls share their addresses (/notifications is both): a browser that opens one asks for HTML, and every
 * page of the app begins with the same file. Pictures and documents are opened as such.
 */
export function pageOrCall({ method, url = '/', headers }: IncomingMessage): string {
  const opensPage =
    ['GET', 'HEAD'].includes(method!) && headers.accept?.includes('text/html') && !/^\/(uploads|__test)\//.test(url)
  return opensPage ? '/index.html' : url
}

export function webRoutes(app: Service, webRoot: string): void {
  app.register(files, { root: webRoot, serve: false, preCompressed: true })
  app.get('/index.html', (_request, reply) => reply.sendFile('index.html', { maxAge: 0 }))
  app.get('/favicon.ico', (_request, reply) => reply.sendFile('favicon.ico'))
  // Their names change with their content.
  for (const folder of ['_expo', 'assets']) {
    app.get<{ Params: { '*': string } }>(`/${folder}/*`, ({ params }, reply) =>
      reply.sendFile(`${folder}/${params['*']}`, { maxAge: '1y', immutable: true }),
    )
  }
}
