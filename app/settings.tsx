export { Settings as default } from '@/features/people/Settings'
