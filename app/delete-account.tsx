export { DeleteAccount as default } from '@/shell/DeleteAccount'
