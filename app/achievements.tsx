export { AchievementsScreen as default } from '@/features/after/AchievementsScreen'
