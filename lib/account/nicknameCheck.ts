/** Whether a nickname can be had, and finding one that nobody has yet. */
import { useEffect, useState } from 'react'

import { askAfterPause } from '../async/waiting'
import { api, path, withQuery } from '../client/api'
import { ifAnswered } from '../client/whatBecameOf'
import type { NicknameCheck } from '../records'
import { nicknameCandidates } from './nickname'

const checkNickname = (nickname: string): Promise<NicknameCheck> =>
  api.get<NicknameCheck>(withQuery(path`/users/nickname-available`, { nickname }))

/** A free nickname made of the name; null when all that were tried are taken. */
export async function findNickname(name: string): Promise<string | null> {
  for (const nickname of nicknameCandidates(name)) {
    const check = await ifAnswered(checkNickname(nickname))
    // Unchecked, with a number of its own: saving it will tell.
    if (!check) return nicknameCandidates(name)[1] ?? null
    if (check.available) return nickname
  }
  return null
}

/** The nickname that a field's text means: people type the at sign too. */
export const typedNickname = (text: string): string => text.trim().replace(/^@/, '')

const MIN_NICKNAME_LENGTH = 2

const hasNicknameLetters = (nickname: string): boolean => /^[A-Za-z0-9_.]+$/.test(nickname)

export type NicknameStatus = 'idle' | 'invalid' | 'checking' | 'free' | 'taken'

/** What keeps a form from saving the nickname. Of one that is too short each form has its own words. */
export function nicknameProblem(nickname: string, status: NicknameStatus, tooShort: string): string | null {
  if (nickname.length < MIN_NICKNAME_LENGTH) return tooShort
  if (!hasNicknameLetters(nickname)) return 'Никнейм: латиница, цифры, _ и .'
  if (status === 'taken') return 'Этот никнейм занят — выберите другой'
  return status === 'checking' ? 'Подождите — проверяем никнейм…' : null
}

function statusBeforeAsking(nickname: string, ownNickname?: string, refused?: string): NicknameStatus {
  if (!nickname) return 'idle'
  if (nickname === refused) return 'taken'
  if (nickname.length < MIN_NICKNAME_LENGTH || !hasNicknameLetters(nickname)) return 'invalid'
  return nickname === ownNickname ? 'free' : 'checking'
}

async function askStatus(nickname: string): Promise<NicknameStatus> {
  try {
    const { available, reason } = await checkNickname(nickname)
    if (reason === 'invalid') return 'invalid'
    return available ? 'free' : 'taken'
  } catch {
    return 'idle'
  }
}

const PAUSE_MS = 400

/**
 * What is known of the nickname while it is typed; the service is asked after a short pause. `refused` is one that it
 * called taken when it was to be saved.
 */
export function useNicknameStatus(nickname: string, ownNickname?: string, refused?: string): NicknameStatus {
  const [answer, setAnswer] = useState<{ nickname: string; status: NicknameStatus }>()
  const status = statusBeforeAsking(nickname, ownNickname, refused)
  const mustAsk = status === 'checking'

  useEffect(() => {
    if (!mustAsk) return
    const ask = async () => ({ nickname, status: await askStatus(nickname) })
    return askAfterPause(PAUSE_MS, ask, setAnswer)
  }, [nickname, mustAsk])

  return mustAsk && answer?.nickname === nickname ? answer.status : status
}
