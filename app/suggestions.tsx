export { Suggestions as default } from '@/features/people/Suggestions'
