export { FeedScreen as default } from '@/features/discovery/FeedScreen'
