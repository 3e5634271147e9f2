/** Why pushes can't reach this phone, in words for its owner. */

export const PUSHES_FORBIDDEN = 'Вы не разрешили уведомления этому приложению.'

/** What the errors of the delivery service mean; the first row that fits holds. */
const MEANINGS: [wording: RegExp, problem: string][] = [
  [
    /SERVICE_NOT_AVAILABLE|MISSING_INSTANCEID_SERVICE|AUTHENTICATION_FAILED/i,
    'Сервис Google на этом устройстве не отвечает — обычно это эмулятор или телефон без сервисов Google.',
  ],
  [/google-services|FirebaseApp/i, 'Сборка приложения собрана без ключей доставки. Это чинится на нашей стороне.'],
  [
    /projectId|project id|experience/i,
    'Сборка приложения не знает, куда слать уведомления. Это чинится на нашей стороне.',
  ],
  [
    /network|timeout|unreachable|fetch failed/i,
    'Не удалось связаться с сервисом доставки — проверьте сеть и откройте экран ещё раз.',
  ],
]

export const humanPushProblem = (message: string): string =>
  MEANINGS.find(([wording]) => wording.test(message))?.[1] ??
  'Не удалось подключить уведомления на этом устройстве. Мы уже знаем об этом.'

let current: string | null = null
const watchers = new Set<(problem: string | null) => void>()

/** null while nothing is known to be wrong. */
export const getPushProblem = (): string | null => current

/** Calls back with every new problem, and with null once pushes work; gives the function that stops it. */
export function watchPushProblem(watcher: (problem: string | null) => void): () => void {
  watchers.add(watcher)
  return () => void watchers.delete(watcher)
}

export function setPushProblem(problem: string | null): void {
  current = problem
  for (const watcher of watchers) watcher(problem)
}
