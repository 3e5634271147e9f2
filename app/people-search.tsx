export { PeopleSearch as default } from '@/features/people/PeopleSearch'
