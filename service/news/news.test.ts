import type { NewsItem } from '@/lib/records'

import { useService } from '../testing'
import { newsId } from './sample'

const service = useService()
const PARTNERS = `/news/${newsId('partners')}` as const

test('only those with access get the news', async () => {
  await expect(service.act('lev', 'GET /news')).rejects.toMatchObject({ status: 403 })
})

test('a job takes a moment, and the post then carries its result', async () => {
  expect(await service.act('masha', `POST ${PARTNERS}/audio`)).toEqual({ status: 'running' })
  service.moveClock(2000)
  const { url } = await service.act<{ url: string }>('masha', `POST ${PARTNERS}/audio`)
  const { items } = await service.act<{ items: NewsItem[] }>('masha', 'GET /news')
  expect(items[1]).toMatchObject({ audioUrl: url, fullReady: false })
})

test.each([
  ['bytes=0-3', 206, 'bytes 0-3/1200044'],
  ['bytes=1200000-', 206, 'bytes 1200000-1200043/1200044'],
  ['bytes=-4', 206, 'bytes 1200040-1200043/1200044'],
  ['bytes=1200044-', 416, 'bytes */1200044'],
])('anybody gets %s of a sound', async (range, status, given) => {
  const { statusCode, headers } = await service.service.inject({
    url: `/uploads${PARTNERS}/sound.wav`,
    headers: { range },
  })
  expect([statusCode, headers['content-range']]).toEqual([status, given])
})

test('an older listen or playlist is dropped, and an empty playlist is one', async () => {
  expect(await service.act('masha', 'GET /news/queue')).toEqual({})
  for (const time of [20, 10]) {
    const listen = { position: time, duration: 75, done: false, heardAt: time, title: 'Т', source: 'И' }
    await service.act('masha', `PUT ${PARTNERS}/listen`, listen)
    await service.act('masha', 'PUT /news/queue', { items: [], changedAt: time })
  }
  expect(await service.act('masha', 'GET /news/listens')).toMatchObject({
    items: [{ id: newsId('speakers'), done: true }, { position: 20 }],
  })
  expect(await service.act('masha', 'GET /news/queue')).toEqual({ queue: { items: [], changedAt: 20 } })
})
