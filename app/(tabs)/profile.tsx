export { Profile as default } from '@/features/people/Profile'
