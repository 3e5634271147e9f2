export { Invite as default } from '@/features/profile/Invite'
