export { PromisesScreen as default } from '@/features/after/PromisesScreen'
