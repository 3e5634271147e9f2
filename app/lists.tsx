export { Lists as default } from '@/features/places/Lists'
