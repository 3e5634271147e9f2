/** A post's full material and its sound. Players and browsers fetch them without the token. */
import type { Routes } from '../core/routing'
import { byId } from '../core/validation'
import { postOf } from './rules'
import { tuneOf } from './tune'

const open = { config: { open: true }, schema: byId }

const escaped = (text: string): string => text.replace(/[&<>]/g, sign => `&#${sign.charCodeAt(0)};`)

/** The first and the last byte that a Range header asks for; null when it names no single range. */
function rangeOf(header: string | undefined, size: number): { first: number; last: number } | null {
  const [, from, to] = /^bytes=(\d*)-(\d*)$/.exec(header ?? '') ?? []
  if (from) return { first: Number(from), last: Math.min(to ? Number(to) : Infinity, size - 1) }
  return to ? { first: Math.max(0, size - Number(to)), last: size - 1 } : null
}

export const newsFileRoutes: Routes = (app, world) => {
  app.get('/uploads/news/:id/material.html', open, async ({ params }, reply) => {
    const { title, text } = postOf(world, params.id)
    return reply.type('text/html; charset=utf-8').send(`<!doctype html>
<html lang="ru">
<meta name="viewport" content="width=device-width">
<title>${escaped(title)}</title>
<body style="max-width: 36em; margin: auto; padding: 20px; font: 18px/1.5 sans-serif">
<h1>${escaped(title)}</h1>
<p>${escaped(text)}</p>`)
  })

  app.get('/uploads/news/:id/sound.wav', open, async ({ params, headers }, reply) => {
    const { title, soundSeconds } = postOf(world, params.id)
    const sound = tuneOf(title, soundSeconds)
    const range = rangeOf(headers.range, sound.length)
    reply.type('audio/wav').header('Accept-Ranges', 'bytes')
    if (!range) return reply.send(sound)
    const { first, last } = range
    if (first > last) return reply.code(416).header('Content-Range', `bytes */${sound.length}`).send()
    return reply
      .code(206)
      .header('Content-Range', `bytes ${first}-${last}/${sound.length}`)
      .send(sound.subarray(first, last + 1))
  })
}
