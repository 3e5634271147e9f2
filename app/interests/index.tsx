export { Interests as default } from '@/features/places/Interests'
