/*
 * Checks `membershipOffer` row by row: role, membership status and approval flag, then the offer
 * expected.
 */
import { membershipOffer } from './dockRules'

// A rejected request is expected to win even where joining needs no approval.
test.each([
  ['none', undefined, false, 'join'],
  ['none', undefined, true, 'request'],
  ['none', 'pending', true, 'pending'],
  ['none', 'rejected', false, 'rejected'],
  ['none', 'confirmed', true, 'leave'],
  ['admin', 'joined', true, 'leave'],
  ['owner', 'joined', true, null],
] as const)('role %s, membership %s, approval %s: %s', (myRole, myMembershipStatus, requiresApproval, offer) => {
  expect(membershipOffer({ myRole, myMembershipStatus, requiresApproval })).toBe(offer)
})
