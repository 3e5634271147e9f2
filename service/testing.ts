/** A fresh service for each test, in the same process and without a port. */
import type { ErrorBody } from '@/lib/records'

import type { Call, Controls } from './controls'
import { Refusal } from './refusals'
import { buildService, type Service, type ServiceOptions } from './server'

// Jest can't load this package of Fastify's; without cookies nothing calls it.
jest.mock('cookie', () => ({}))

export interface TestService extends Controls {
  service: Service
  /** Calls in the name of anybody, or of nobody; a refusal is thrown. */
  act<T = void>(who: string | null, call: Call, body?: object): Promise<T>
}

/** Gives each test of the file a world of its own. */
export function useService(options?: Omit<ServiceOptions, 'tests'>): TestService {
  const current = {} as TestService

  beforeEach(async () => {
    const service = await buildService({ ...options, tests: true })
    const act = async <T>(who: string | null, call: Call, payload?: object): Promise<T> => {
      const [method, url] = call.split(' ') as ['GET', string]
      const headers = who ? { authorization: `Bearer ${service.controls.tokenFor(who)}` } : {}
      const { statusCode, body } = await service.inject({ method, url, headers, payload })
      if (statusCode < 400) return (body ? JSON.parse(body) : undefined) as T
      const { code, message, details } = (JSON.parse(body) as ErrorBody).error
      throw new Refusal(statusCode, code, message, details)
    }
    Object.assign(current, service.controls, { service, act })
  })

  afterEach(() => current.service.close())

  return current
}
