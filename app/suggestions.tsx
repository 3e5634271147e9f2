export { Suggestions as default } from '@/features/profile/Suggestions'
