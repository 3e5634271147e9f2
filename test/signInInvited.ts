import { meetingId, type useTestService } from './service'

/** Signs in somebody new whom Masha's link has placed in «Кофе и кроссворды», and answers their address. */
export async function signInInvited(service: ReturnType<typeof useTestService>): Promise<string> {
  const email = 'nova@example.com'
  const { url } = await service.act<{ url: string }>('masha', `GET /activities/${meetingId('kofe')}/guest-link`)
  const ref = new URL(url).searchParams.get('ref')
  await service.act(null, 'POST /auth/request-otp', { email })
  await service.act(null, 'POST /auth/verify-otp', { email, code: service.codeFor(email), name: 'Нова', ref })
  await service.signInAs(email)
  return email
}
