export { Circle as default } from '@/features/people/Circle'
