/** What a few links say about themselves. */
import type { LinkPreview } from '@/lib/records'

const PREVIEWS: Record<string, Omit<LinkPreview, 'url'>> = {
  'tretyakovgallery.ru': {
    siteName: 'Третьяковская галерея',
    title: 'Выставки и билеты',
    description: 'Русское искусство с одиннадцатого века до наших дней в Лаврушинском переулке и на Крымском Валу.',
    imageUrl: '/uploads/scene-frames.png',
  },
  'park-gorkogo.com': {
    siteName: 'Парк Горького',
    title: 'Что сегодня в парке',
    description: 'Прокат, лекции, каток зимой и танцы летом.',
    imageUrl: '/uploads/scene-park.png',
  },
  'ges-2.org': {
    siteName: 'ГЭС-2',
    title: 'Дом культуры на Болотной набережной',
    description: 'Выставки, мастерские и библиотека в бывшей электростанции.',
    imageUrl: '/uploads/scene-frames.png',
  },
  'nekrasovka.ru': {
    siteName: 'Библиотека имени Некрасова',
    title: 'Афиша библиотеки',
    description: null,
    imageUrl: null,
  },
}

/** null for a link that isn't known. */
export function previewOf(url: string): LinkPreview | null {
  const host = /^(?:https?:\/\/)?(?:www\.)?([^/?#]+)/i.exec(url)?.[1]?.toLowerCase()
  // hasOwn keeps a host such as 'constructor' from finding what every object inherits.
  const preview = host && Object.hasOwn(PREVIEWS, host) ? PREVIEWS[host] : undefined
  return preview ? { url, ...preview } : null
}
