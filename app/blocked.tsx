export { BlockedList as default } from '@/features/people/BlockedList'
