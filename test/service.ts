/**
 * Puts a fresh local service behind the app's requests, in the same process and without a port:
 *
 *   const service = useTestService()
 *
 *   test('…', async () => {
 *     await service.signInAs('masha')
 *     service.refuse('POST /notifications/read', { status: 503, message: 'Сервис отдыхает', times: 1 })
 *     await service.act('anya', 'POST /circle/requests', { userId })
 *     expect(service.requests()).toHaveLength(2)
 */
import { wipeDevice } from '@/lib/account/deviceWipe'
import { API_BASE_URL } from '@/lib/client/config'
import { clearToken, setToken } from '@/lib/client/token'
import type { Service } from '@/service/core/routing'
import type { ServiceOptions } from '@/service/server'
import { type TestService, useService } from '@/service/testing'

/** Ids of the sample world, by their short names. */
export { meetingId, type MeetingKey } from '@/service/activities/sample/meetings'
export { threadId } from '@/service/chats/sample/chats'
export { communityId } from '@/service/communities/sample'
export { postId } from '@/service/communities/samplePosts'
export { newsId } from '@/service/news/sample'
export { personId } from '@/service/people/sample'
export { placeListId } from '@/service/places/sample/lists'
export { myPlaceId } from '@/service/places/sample/myPlaces'
export { placeId } from '@/service/places/sample/places'

type Method = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE'

/** As much of the platform's HTTP object as the app uses. */
class ServiceRequest {
  static service?: Service

  readyState = 0
  status = 0
  responseText = ''
  onreadystatechange?: () => void
  onprogress?: (event: { loaded: number }) => void
  onload?: () => void
  onerror?: () => void
  onabort?: () => void

  private method: Method = 'GET'
  private url = ''
  private headers: Record<string, string> = {}
  private ended = false

  open(method: Method, url: string): void {
    this.method = method
    this.url = url
  }

  setRequestHeader(name: string, value: string): void {
    this.headers[name] = value
  }

  send(payload?: string): void {
    const { method, url, headers } = this
    const { service } = ServiceRequest
    if (!service || !url.startsWith(API_BASE_URL)) return void setTimeout(() => this.end(this.onerror))
    service.inject({ method, url, headers, payload }).then(
      answer => {
        if (this.ended) return
        this.status = answer.statusCode
        this.responseText = answer.body
        this.readyState = 4
        this.onreadystatechange?.()
        this.onprogress?.({ loaded: answer.rawPayload.length })
        this.end(this.onload)
      },
      () => this.end(this.onerror),
    )
  }

  abort(): void {
    this.end(this.onabort)
  }

  private end(tell?: () => void): void {
    if (this.ended) return
    this.ended = true
    tell?.call(this)
  }
}

const answerWith = (service?: Service): void => void (ServiceRequest.service = service)

interface AppService extends TestService {
  /** Gives the app a session of anybody: by nickname, address or id. */
  signInAs(who: string): Promise<void>
}

/** Gives each test of the file a world of its own. */
export function useTestService(options?: Omit<ServiceOptions, 'tests'>): AppService {
  const service = useService(options)
  const realRequest = globalThis.XMLHttpRequest

  beforeEach(() => {
    answerWith(service.service)
    Object.assign(globalThis, { XMLHttpRequest: ServiceRequest })
  })

  afterEach(async () => {
    answerWith(undefined)
    Object.assign(globalThis, { XMLHttpRequest: realRequest })
    await clearToken()
    await wipeDevice()
  })

  return Object.assign(service, { signInAs: (who: string) => setToken(service.tokenFor(who)) })
}
