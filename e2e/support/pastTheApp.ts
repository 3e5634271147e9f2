import type { OpenApp } from '../browser'

/** What the service answers a person, asked past the app. */
export async function read<Answer>({ origin, service }: OpenApp, path: string, who = 'masha'): Promise<Answer> {
  const answer = await fetch(origin + path, { headers: { authorization: `Bearer ${service.tokenFor(who)}` } })
  if (!answer.ok) throw new Error(`${path} answered ${answer.status}`)
  return (await answer.json()) as Answer
}
