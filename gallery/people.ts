import type { PersonBasics } from '@/lib/records'

const NAMES = ['Аня', 'Борис', 'Вера', 'Глеб', 'Дарья', 'Егор', 'Женя', 'Зоя', 'Илья', 'Константин', 'Лиза', 'Мария']

/** A drawn portrait, so that the pages need no service. */
export const portrait = (hue: number, text = ''): string =>
  `data:image/svg+xml,${encodeURIComponent(
    `<svg xmlns="http://www.w3.org/2000/svg" width="600" height="800"><rect width="600" height="800" fill="hsl(${hue} 60% 70%)"/>
    <circle cx="300" cy="330" r="140" fill="hsl(${hue} 40% 35%)"/><ellipse cx="300" cy="740" rx="250" ry="220" fill="hsl(${hue} 40% 35%)"/>
    <text x="300" y="120" font-size="90" text-anchor="middle" fill="#000">${text}</text></svg>`,
  )}`

export const people = (count: number): PersonBasics[] =>
  Array.from({ length: count }, (_, index) => {
    const name = NAMES[index % NAMES.length]!
    return {
      id: String(index),
      name,
      initials: name.slice(0, 1),
      colorHex: '#101010',
      avatarUrl: index % 3 === 0 ? null : portrait((index * 47) % 360),
    }
  })
