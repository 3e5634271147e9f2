/** What the service remembers of signing in. */

interface SignInCode {
  code: string
  expiresAt: number
  wrongTries: number
}

export const accountRecords = () => ({
  signInCodes: new Map<string, SignInCode>(),
  /** When each address was sent codes, to slow down whoever asks too often. */
  codesSent: new Map<string, number[]>(),
})
