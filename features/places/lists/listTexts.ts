/** What is said of a list under its name: whose it is, who sees it, and how long it is. */
import type { PlaceList } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { counted } from '@/lib/text/format'

export const LIST_GONE = 'Список не найден или он закрыт.'

const PRIVATE = { value: 'private', title: 'Только для своих', hint: 'Видите только вы и соавторы' } as const
const BY_LINK = {
  value: 'link',
  title: 'По ссылке',
  hint: 'Откроется всем, у кого есть ссылка. Ваше имя будет видно',
} as const

export const VISIBILITY_OPTIONS = [PRIVATE, BY_LINK]

const accessText = ({ visibility }: PlaceList): string => (visibility === 'link' ? BY_LINK : PRIVATE).title

const countText = ({ itemCount }: PlaceList): string => counted(itemCount, 'место', 'места', 'мест')

/** In a row among the user's lists. */
export function listRowLine(list: PlaceList): string {
  if (list.myRole === 'subscriber') return dotted(`Автор: ${list.owner?.name || 'не указан'}`, countText(list))
  return dotted(list.myRole === 'collaborator' ? 'Вы соавтор' : accessText(list), countText(list))
}

/** On the list's own page. */
export function listPageLine(list: PlaceList): string {
  const whose = list.myRole === 'owner' ? 'Ваш список' : list.owner && `Автор: ${list.owner.name}`
  return dotted(whose, accessText(list), countText(list))
}
