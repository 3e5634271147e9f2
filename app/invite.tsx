export { Invite as default } from '@/features/people/Invite'
