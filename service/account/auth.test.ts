import { DAY_MS, MINUTE_MS } from '@/lib/durations'
import type { Activity, SignInAnswer, User } from '@/lib/records'

import { meetingId } from '../activities/sample/meetings'
import { useService } from '../testing'

const service = useService()

const askCode = (email: string) => service.act(null, 'POST /auth/request-otp', { email })
const enter = (email: string, code = service.codeFor(email), name?: string) =>
  service.act<SignInAnswer>(null, 'POST /auth/verify-otp', { email, code, name })
const getMe = async (token: string): Promise<number> => {
  const headers = { authorization: `Bearer ${token}` }
  return (await service.service.inject({ url: '/auth/me', headers })).statusCode
}

test('signs in by a code, once, whatever the letter case of the address', async () => {
  await askCode(' Masha@Example.com ')
  const { token, isNew, user } = await enter('masha@example.com')
  expect({ isNew, name: user.name }).toEqual({ isNew: false, name: 'Мария Соколова' })
  expect(await getMe(token)).toBe(200)
  await expect(enter('masha@example.com', '000000')).rejects.toMatchObject({ status: 401, code: 'OTP_INVALID' })
})

test('keeps the code of a newcomer until the name has come', async () => {
  await askCode('nova@example.com')
  const code = service.codeFor('nova@example.com')
  await expect(enter('nova@example.com', code)).rejects.toMatchObject({ status: 422, code: 'NAME_REQUIRED' })
  const { isNew, user } = await enter('nova@example.com', code, 'Нова')
  expect({ isNew, complete: user.profileComplete, name: user.firstName }).toEqual({
    isNew: true,
    complete: false,
    name: 'Нова',
  })
})

test('an emoji at the beginning of a name stays whole on the face', async () => {
  const { user } = await service.act<{ user: User }>('lev', 'PATCH /me', { firstName: '🦊 Лев' })
  expect(user.initials).toBe('🦊Г')
})

test('a code ends after ten minutes, after five wrong tries, and with the next one', async () => {
  const email = 'masha@example.com'
  await askCode(email)
  const first = service.codeFor(email)
  await askCode(email)
  await expect(enter(email, first)).rejects.toMatchObject({ code: 'OTP_INVALID' })
  for (let tries = 1; tries < 5; tries += 1) await enter(email, 'xxxxxx').catch(() => {})
  await expect(enter(email)).rejects.toMatchObject({ code: 'OTP_EXPIRED' })

  await askCode(email)
  service.moveClock(10 * MINUTE_MS)
  await expect(enter(email)).rejects.toMatchObject({ code: 'OTP_EXPIRED' })
})

test('sends no more than five codes in ten minutes', async () => {
  for (let sent = 0; sent < 5; sent += 1) await askCode('lev@example.com')
  await expect(askCode('lev@example.com')).rejects.toMatchObject({ status: 429, code: 'RATE_LIMITED' })
  await askCode('masha@example.com')
  service.moveClock(11 * MINUTE_MS)
  await askCode('lev@example.com')
})

test('signing out ends one session and its pushes, and no other', async () => {
  const [phone, tablet] = [service.tokenFor('masha'), service.tokenFor('masha')]
  const headers = { authorization: `Bearer ${phone}` }
  await service.service.inject({ method: 'POST', url: '/auth/logout', headers })
  expect(await Promise.all([getMe(phone), getMe(tablet), getMe('made-up.token')])).toEqual([401, 200, 401])
})

test('an invite link places a newcomer where it led', async () => {
  const { url } = await service.act<{ url: string }>('masha', `GET /activities/${meetingId('kofe')}/guest-link`)
  await askCode('nova@example.com')
  const { token } = await service.act<SignInAnswer>(null, 'POST /auth/verify-otp', {
    email: 'nova@example.com',
    code: service.codeFor('nova@example.com'),
    name: 'Нова',
    ref: new URL(url).searchParams.get('ref'),
  })
  const headers = { authorization: `Bearer ${token}` }
  const { body } = await service.service.inject({ url: '/me/landing-welcome', headers })
  expect(JSON.parse(body)).toEqual({
    welcome: {
      activity: { id: meetingId('kofe'), title: 'Кофе и кроссворды' },
      status: 'joined',
      inviterName: 'Мария Соколова',
    },
  })
})

test('a deleted account takes its name, its sessions and its coming meetings along', async () => {
  const token = service.tokenFor('masha')
  await service.act('masha', 'POST /me/deletion/request')
  await expect(service.act('masha', 'DELETE /me', { code: 'xxxxxx' })).rejects.toMatchObject({ code: 'CODE_INVALID' })
  await service.act('masha', 'DELETE /me', { code: service.codeFor('masha@example.com') })

  expect(await getMe(token)).toBe(401)
  const { activity } = await service.act<{ activity: Activity }>('anya', `GET /activities/${meetingId('kofe')}`)
  expect(activity).toMatchObject({ status: 'cancelled', host: { name: 'Удалённый пользователь' } })
  expect(activity.host).not.toHaveProperty('avatarUrl')
  await askCode('masha@example.com')
  await expect(enter('masha@example.com')).rejects.toMatchObject({ code: 'NAME_REQUIRED' })
})

test('a deleted account ends its series, also one that was called off for now, and leaves nobody its home', async () => {
  const weekly = `/activities/${meetingId('nastolki')}` as const
  await service.act('masha', `POST ${weekly}/series`)
  await service.act('masha', `POST ${weekly}/cancel`, { reason: 'Праздник' })
  await service.act('masha', 'POST /me/deletion/request')
  await service.act('masha', 'DELETE /me', { code: service.codeFor('masha@example.com') })

  service.moveClock(14 * DAY_MS)
  expect(await service.act('ilya', `GET ${weekly}/series`)).toEqual({ series: { active: false } })
  expect(await service.act('katya', 'GET /me/places')).toEqual({ items: [] })
})
