/** The user's own account: profile, privacy, own meetings, codes and links, and its deletion. */
import { Type } from '@sinclair/typebox'

import {
  DAYPARTS,
  GENDERS,
  type LandingWelcome,
  type NicknameCheck,
  ONBOARDING_FLOWS,
  type ProfileWrite,
  RADIUS_OPTIONS_KM,
  SUGGEST_FREQUENCIES,
  WEEK_PARTS,
} from '@/lib/records'

import { checkInCode } from '../activities/checkIns'
import { inviteCode } from '../activities/inviting'
import { shareData } from '../activities/links'
import { activityFor, endOf, isHidden, latestFirst, roleOf, soonestFirst } from '../activities/rules'
import { originOf } from '../core/ownFiles'
import { Refusal } from '../core/refusals'
import type { Routes } from '../core/routing'
import { byPath, CalendarDay, FileUrl, Nullable, OneOf, Text } from '../core/validation'
import { hasCompleteProfile, userRecord } from '../people/profiles'
import { basicsOf } from '../people/rules'
import { codeProblem, sendCode } from './codes'
import { deleteAccount, deletionSummary } from './deletion'

/**
 * The schema below takes only the source of this pattern, so a flag added here would work in the
 * availability check but not when saving.
 */
const NICKNAME = /^[A-Za-z0-9_.]{2,20}$/

/**
 * Every field may be missing: a PATCH sends just what changes.
 */
const Profile = Type.Partial(
  Type.Object({
    onboardingFlow: OneOf(...ONBOARDING_FLOWS),
    firstName: Text(40),
    lastName: Type.String({ maxLength: 40 }),
    nickname: Type.String({ pattern: NICKNAME.source, message: 'Ник: от 2 до 20 латинских букв, цифр, точек и «_»' }),
    avatarUrl: Nullable(FileUrl),
    bio: Nullable(Type.String({ maxLength: 160 })),
    gender: OneOf(...GENDERS),
    birthDate: CalendarDay,
    country: Text(80),
    city: Text(80),
    interestTags: Type.Array(Text(40)),
    suggestFrequency: OneOf(...SUGGEST_FREQUENCIES),
    radiusKm: Type.Union(RADIUS_OPTIONS_KM.map(km => Type.Literal(km))),
    timePrefs: Nullable(
      Type.Object({
        dayparts: Type.Array(OneOf(...DAYPARTS)),
        days: Type.Array(OneOf(...WEEK_PARTS)),
      }),
    ),
  }),
)

export const meRoutes: Routes = (app, world) => {
  // Case makes no difference, so "Lev_1" blocks "lev_1". The person's own account is left out,
  // which lets them send their nickname again or change its case.
  const nicknameTaken = (nickname: string, userId: string): boolean =>
    [...world.accounts.values()].some(
      account => account.id !== userId && account.nickname?.toLowerCase() === nickname.toLowerCase(),
    )

  app.patch('/me', { schema: { body: Profile } }, async ({ viewer, body }) => {
    // Tags are taken out because they are cleaned before they are stored; the other fields go in
    // as sent.
    const { interestTags, ...changes }: ProfileWrite = body
    // This has to come before the assignment, so that a refused nickname leaves the whole profile
    // as it was.
    if (changes.nickname && nicknameTaken(changes.nickname, viewer.id)) {
      throw new Refusal(409, 'NICKNAME_TAKEN', 'Этот ник уже занят')
    }
    Object.assign(viewer, changes)
    // " Кофе" and "кофе" become one "кофе", in the order of first mention. An empty list is
    // truthy, so sending one clears the tags.
    if (interestTags) viewer.interestTags = [...new Set(interestTags.map(tag => tag.trim().toLowerCase()))]
    // Judged after the changes are in. Once true it stays true, even if a later edit empties a
    // field.
    viewer.profileComplete ||= hasCompleteProfile(viewer)
    return { user: userRecord(world, viewer) }
  })

  app.get(
    '/users/nickname-available',
    { schema: { querystring: Type.Object({ nickname: Type.String() }) } },
    async ({ viewer, query }): Promise<NicknameCheck> =>
      NICKNAME.test(query.nickname)
        ? { available: !nicknameTaken(query.nickname, viewer.id) }
        : { available: false, reason: 'invalid' },
  )

  app.get('/me/privacy', async ({ viewer }) => ({ privacy: viewer.privacy }))

  app.put(
    '/me/privacy',
    {
      schema: {
        body: Type.Object({
          publicProfile: Type.Boolean(),
          showDistance: Type.Boolean(),
          invitesFromAll: Type.Boolean(),
        }),
      },
    },
    async ({ viewer, body }) => {
      // The settings are replaced whole, which is why the schema requires all three of them.
      viewer.privacy = body
      return { privacy: viewer.privacy }
    },
  )

  // ── Own meetings ──

  app.get(
    '/me/activities',
    { schema: { querystring: Type.Object({ role: Type.Optional(OneOf('host', 'guest')) }) } },
    async ({ query, viewer }) => {
      const now = world.clock.now()
      // Whoever has no role or is merely invited doesn't see the meeting here. The filter knows
      // two sides: "guest" means exactly that role, while "host" takes in every other role that is
      // left, helpers included.
      const mine = [...world.activities.values()].filter(activity => {
        const role = roleOf(activity, viewer.id)
        const isGuest = role === 'guest'
        if (!role || role === 'invited' || isHidden(world, activity, viewer.id)) return false
        return !query.role || isGuest === (query.role === 'guest')
      })
      // The end decides, not the start, so a meeting that is under way still counts as coming. One
      // that ends at this very moment is past; thus each meeting lands in exactly one of the two
      // lists.
      const coming = mine.filter(activity => endOf(activity) > now).sort(soonestFirst)
      const past = mine.filter(activity => endOf(activity) <= now).sort(latestFirst)
      return { items: [...coming, ...past].map(activity => activityFor(world, activity, viewer)) }
    },
  )

  // The code carries its own end, an hour from now, and a signature. Nothing is stored, so asking
  // again doesn't cancel an earlier code.
  app.get('/me/qr-token', async ({ viewer }) => ({ token: checkInCode(world, viewer.id) }))

  app.get('/me/referral', async request => {
    // The same three values give the same code each time, so the link stays stable. With no
    // activityId it brings a newcomer into the app but into no meeting.
    const code = inviteCode(world, { inviterId: request.viewer.id, activityId: null, takesSeat: false })
    return shareData(
      `${originOf(request)}/i/${code}`,
      'Присоединяйтесь ко мне: здесь знакомятся на живых встречах',
      code,
    )
  })

  app.get('/me/landing-welcome', async ({ viewer }): Promise<{ welcome: LandingWelcome | null }> => {
    // The meeting may have been deleted since the sign-up; then there is nothing to show. Its
    // title is read now, so a later change of it is seen.
    const activity = world.activities.get(viewer.welcome?.activityId ?? '')
    if (!viewer.welcome || !activity) return { welcome: null }
    const { status, inviterId } = viewer.welcome
    const { id, title } = activity
    return { welcome: { activity: { id, title }, status, inviterName: basicsOf(world, inviterId).name } }
  })

  app.post('/me/landing-welcome/:activityId/seen', { schema: byPath('activityId') }, async ({ params, viewer }) => {
    // A late call about another meeting leaves the present welcome alone, and a second call
    // changes nothing.
    if (viewer.welcome?.activityId === params.activityId) viewer.welcome = null
  })

  // ── Deleting the account ──

  app.get('/me/deletion', async ({ viewer }) => deletionSummary(world, viewer))

  app.post('/me/deletion/request', async ({ viewer }) => {
    // Sign-in codes and these share one limit and one entry per address: a sixth request within
    // ten minutes gets a 429, and a new code replaces the one before.
    sendCode(world, viewer.email)
    return { email: viewer.email }
  })

  app.delete('/me', { schema: { body: Type.Object({ code: Type.String() }) } }, async ({ body, viewer }) => {
    // Wrong and expired codes get the same answer. After five wrong tries even the right code is
    // turned down until a new one is sent.
    if (codeProblem(world, viewer.email, body.code.trim())) {
      throw new Refusal(400, 'CODE_INVALID', 'Код не подходит. Запросите новый и попробуйте ещё раз')
    }
    // The code goes first, because deleteAccount blanks the address under which it is stored.
    world.signInCodes.delete(viewer.email)
    deleteAccount(world, viewer)
  })
}
