export { Achievements as default } from '@/features/after/Achievements'
