/** Sign-in by a code sent to an address, the session, and its end. */
import { Type } from '@sinclair/typebox'

import type { SignInAnswer } from '@/lib/records'

import { welcomeNewcomer } from '../activities/inviting'
import { Refusal } from '../core/refusals'
import type { Routes } from '../core/routing'
import { addAccount } from '../people/add'
import { userRecord } from '../people/profiles'
import { codeProblem, sendCode } from './codes'

const Mark = Type.Optional(Type.String({ maxLength: 64 }))
const Attribution = { ref: Mark, utmSource: Mark, utmMedium: Mark, utmCampaign: Mark }

/**
 * Both code routes pass the address through here, because it is the key of the stored code and of
 * the account search: a capital letter or a trailing space must still lead to the same entry.
 */
const addressOf = (email: string): string => email.trim().toLowerCase()

const REFUSED_CODES = {
  wrong: new Refusal(401, 'OTP_INVALID', 'Код не подходит'),
  expired: new Refusal(401, 'OTP_EXPIRED', 'Код больше не действует. Запросите новый'),
}

export const authRoutes: Routes = (app, world) => {
  app.post(
    '/auth/request-otp',
    { config: { open: true }, schema: { body: Type.Object({ email: Type.String() }) } },
    async ({ body }) => {
      const email = addressOf(body.email)
      if (!/^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(email) || email.length > 254) {
        throw new Refusal(400, 'INVALID_EMAIL', 'Проверьте адрес почты')
      }
      sendCode(world, email)
    },
  )

  app.post(
    '/auth/verify-otp',
    {
      config: { open: true },
      schema: {
        body: Type.Object({
          email: Type.String(),
          code: Type.String(),
          name: Type.Optional(Type.String({ maxLength: 80 })),
          ...Attribution,
        }),
      },
    },
    async ({ body }): Promise<SignInAnswer> => {
      const email = addressOf(body.email)
      const problem = codeProblem(world, email, body.code.trim())
      // A wrong try is counted inside codeProblem, while a right code stays stored. So a newcomer
      // refused below with NAME_REQUIRED can send the same code again, this time with a name; it
      // is forgotten once the account exists.
      if (problem) throw REFUSED_CODES[problem]

      // A deleted account doesn't count, so its former address opens a new one.
      const known = [...world.accounts.values()].find(account => account.email === email && !account.deleted)
      const name = body.name?.trim()
      if (!known && !name) throw new Refusal(422, 'NAME_REQUIRED', 'Как вас зовут?')
      const account = known ?? addAccount(world, { email, firstName: name! })
      // A refusal to join, say because the meeting is over, is swallowed in there and doesn't stop
      // the sign-in.
      if (!known) welcomeNewcomer(world, account, body.ref)
      world.signInCodes.delete(email)
      return { token: world.seals.openSession(account.id), user: userRecord(world, account), isNew: !known }
    },
  )

  app.post('/auth/google', { config: { open: true } }, async () => {
    throw new Refusal(404, 'SIGN_IN_OFF', 'Вход через Google пока выключен')
  })

  app.get('/auth/me', async ({ viewer }) => ({ user: userRecord(world, viewer) }))

  app.post('/auth/logout', { config: { open: true } }, async ({ session }) => {
    // Logging out without a session still succeeds, so repeating it does no harm.
    if (!session) return
    world.seals.endSession(session)
    // One session may have several sockets open, and all of them go. Removing the current entry
    // doesn't upset the loop over a Set.
    for (const open of world.sockets) if (open.session === session) world.sockets.delete(open)
  })
}
