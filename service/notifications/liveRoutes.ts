/** The websocket: the app opens it with its token and hears of every change that concerns its user. */
import { originOf } from '../core/ownFiles'
import type { Routes } from '../core/routing'

export const liveRoutes: Routes = (app, world) => {
  app.get('/ws', { websocket: true }, (socket, request) => {
    const open = { socket, userId: request.viewer.id, session: request.session!, origin: originOf(request) }
    world.sockets.add(open)
    socket.on('close', () => world.sockets.delete(open))
    socket.on('message', data => {
      if (String(data) === '{"type":"ping"}' && !world.socketsSilent) socket.send('{"type":"pong"}')
    })
  })
}
