export { MapTab as default } from '@/features/discovery/MapTab'
