/*
 * Gives a failed save one shared wording, with a hint to check the connection.
 */
import { notify } from '@/ui/toast/toast'

export const notifyNotSaved = (): void => notify('Не удалось сохранить', 'Проверьте соединение и попробуйте ещё раз.')
