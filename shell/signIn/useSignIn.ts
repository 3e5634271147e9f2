/** The two steps of signing in: an address, then the code that was sent there. Draws nothing. */
import { useLocalSearchParams, useRouter } from 'expo-router'
import { useState } from 'react'

import { cleanEmail, useAuth } from '@/lib/account/session'
import { useCountdown } from '@/lib/async/useCountdown'
import { ApiError } from '@/lib/client/api'
import { invalidValueMessage } from '@/lib/client/problems'

import { CODE_LENGTH, readSignInLink } from './rules'
import { useOtpAutofill } from './useOtpAutofill'

const RESEND_AFTER_MS = 45_000

interface Form {
  step: 'email' | 'code'
  email: string
  code: string
  /** Counts the codes that were awaited: each is typed into cells of its own, which take the focus. */
  codeNumber: number
  name: string
  /** The address has no account yet: the same code goes out again, with a name. */
  needsName: boolean
  /** The last code was wrong or too old. */
  isCodeRefused?: boolean
  /** Address and code came with a link. Others can send one too, so the user has to confirm it. */
  fromLink: boolean
  /** Each link is taken once, so that it doesn't undo what the user changes afterwards. */
  takenLink?: string
  error?: string
  busy: boolean
}

const EMPTY: Form = {
  step: 'email',
  email: '',
  code: '',
  codeNumber: 0,
  name: '',
  needsName: false,
  fromLink: false,
  busy: false,
}

const STILL_VALID = 'Новый код пока не отправить. Введите прежний или попробуйте позже.'

const codeOf = (error: unknown): string | undefined => (error instanceof ApiError ? error.code : undefined)

function sendingProblem(error: unknown): string | undefined {
  switch (codeOf(error)) {
    case 'CANCELED':
      return undefined
    case 'RATE_LIMITED':
      return 'Слишком часто. Попробуйте позже.'
    default:
      return 'Не удалось отправить код. Проверьте почту и сеть.'
  }
}

function checkingProblem(error: unknown): Partial<Form> {
  if (codeOf(error) === 'NAME_REQUIRED') return { needsName: true }
  const isCodeRefused = ['OTP_INVALID', 'OTP_EXPIRED'].includes(codeOf(error) ?? '')
  if (isCodeRefused || (error instanceof ApiError && error.status === 401)) {
    return { isCodeRefused: true, error: 'Неверный или истёкший код' }
  }
  // A name that is too long, say: another try would end the same way.
  return { error: invalidValueMessage(error) || 'Не удалось войти. Попробуйте ещё раз.' }
}

const firstRoute = ({ profileComplete }: { profileComplete: boolean }) =>
  profileComplete ? '/feed' : '/onboarding/resume'

export function useSignIn() {
  const { status, requestOtp, verifyOtp } = useAuth()
  const router = useRouter()
  const resend = useCountdown()
  const [form, setForm] = useState(EMPTY)
  /** Where this screen's last code went. */
  const [sentTo, setSentTo] = useState<string>()
  const { step, email, code, codeNumber, name, needsName, isCodeRefused, busy } = form
  const change = (patch: Partial<Form>) => setForm(current => ({ ...current, ...patch }))

  const link = readSignInLink(useLocalSearchParams())
  const linkKey = link && `${link.email}|${link.code}`
  if (linkKey && linkKey !== form.takenLink && status !== 'signedIn') {
    setForm({ ...EMPTY, ...link, step: 'code', fromLink: true, takenLink: linkKey, busy })
  }

  /** The address may have been edited meanwhile, but the code went to this one. */
  const awaitCode = (more?: Partial<Form>) =>
    change({
      step: 'code',
      email,
      code: '',
      codeNumber: codeNumber + 1,
      isCodeRefused: false,
      fromLink: false,
      ...more,
    })

  const sendCode = async () => {
    const address = cleanEmail(email)
    change({ busy: true, error: undefined })
    try {
      await requestOtp(email)
      setSentTo(address)
      awaitCode()
      resend.start(RESEND_AFTER_MS)
    } catch (error) {
      const liesInMail = step === 'email' && sentTo === address && codeOf(error) === 'RATE_LIMITED'
      if (liesInMail) awaitCode({ needsName: false, error: STILL_VALID })
      else change({ error: sendingProblem(error) })
    }
    change({ busy: false })
  }

  const checkCode = async (digits = code) => {
    if (digits.length !== CODE_LENGTH) return
    const newName = needsName ? name : undefined
    change({ busy: true, error: undefined, isCodeRefused: false })
    try {
      router.replace(firstRoute(await verifyOtp(email, digits, newName)))
    } catch (error) {
      // Beneath the address it would read as that one's fault.
      setForm(current => (current.step === 'code' ? { ...current, ...checkingProblem(error) } : current))
    }
    change({ busy: false })
  }

  const changeCode = (digits: string) => {
    change({ code: digits, ...(isCodeRefused && { isCodeRefused: false, error: undefined }) })
    if (!needsName && !busy) void checkCode(digits)
  }

  useOtpAutofill(step === 'code' && !needsName && !busy, changeCode)

  return {
    ...form,
    secondsLeft: resend.secondsLeft,
    sendCode,
    checkCode: () => checkCode(),
    changeEmail: (text: string) => change({ email: text, needsName: false }),
    changeCode,
    changeName: (text: string) => change({ name: text }),
    back: () => (step === 'code' ? change({ step: 'email', error: undefined }) : router.replace('/onboarding')),
    changeAddress: () =>
      change({ step: 'email', code: '', needsName: false, isCodeRefused: false, fromLink: false, error: undefined }),
  }
}

export type SignIn = ReturnType<typeof useSignIn>
