/*
 * Renders `Text` and reads the string children of its host element back, to check which spaces
 * become non-breaking and which line height survives large system fonts. In the expected strings
 * «~» stands for U+00A0, which `tied` swaps in because the two kinds of space look alike in a
 * failure message.
 */
import { render, screen } from '@testing-library/react-native'
import { PixelRatio, Platform } from 'react-native'

import { Text } from './Text'

/** Shows the spaces at which no line ends. */
const tied = () => String(screen.root.children[0]).replaceAll('\u00a0', '~')

test.each([
  ['Юлия перевела вам 640 ₽', 'Юлия перевела вам 640~₽'],
  ['Позовите первую — вот шаблон', 'Позовите первую~— вот~шаблон'],
  ['Екатерина Морозова → вам', 'Екатерина Морозова~→~вам'],
  ['Уборка в лесу, из-за дождя не в 11:00 у входа', 'Уборка в~лесу, из-за~дождя не~в~11:00 у~входа'],
  ['Решаем, идти ли. Листья', 'Решаем, идти~ли. Листья'],
  ['5 км от вас', '5~км~от~вас'],
  ['Видно всем, как далеко вы.', 'Видно всем, как далеко~вы.'],
  ['Все настройки по шагам ›', 'Все настройки по~шагам~›'],
  ['Большая партия · пт 4 дек · 18:30', 'Большая партия~· пт~4~дек~·~18:30'],
  ['Лялин переулок, 5, стр. 1', 'Лялин переулок, 5, стр.~1'],
  ['Кино: «Я шагаю по Москве» · чт 18 июн', 'Кино: «Я~шагаю по~Москве»~· чт~18~июн'],
  ['Жду в «Сове, а потом в «Мяте»', 'Жду в~«Сове, а~потом в~«Мяте»'],
])('no line breaks against custom: %s', (text, lines) => {
  render(<Text>{text}</Text>)
  expect(tied()).toBe(lines)
  // The same words again, now selectable: `Text` passes such children on without typesetting, so
  // the input must come back unchanged.
  screen.rerender(<Text selectable>{text}</Text>)
  expect(tied()).toBe(text)
})

test('balanced lines leave the last word free: tied, it would make them uneven', () => {
  render(<Text balanced>Пока никто не ответил. Начните разговор.</Text>)
  expect(tied()).toBe('Пока никто не~ответил. Начните разговор.')
})

test('a text in pieces is read as one', () => {
  // The children are 640, « ₽» and false. `Children.toArray` drops false, and as no piece is an
  // element the rest is joined to «640 ₽» before typesetting; taken apart, the sign's space would
  // have no number before it.
  render(
    <Text>
      {640} ₽{false}
    </Text>,
  )
  expect(tied()).toBe('640~₽')
})

test('a text around another is set, too', () => {
  // The inner element makes `typeset` treat each string by itself, so the last piece keeps its
  // leading space ordinary.
  render(
    <Text>
      Вход <Text>рядом</Text> с аптекой
    </Text>,
  )
  expect(screen.root.children.at(-1)).toBe(' с\u00a0аптекой')
})

test.each([
  ['android', 1.3, 20],
  // Android would make the lines twice as high, around letters that stay at the cap.
  ['android', 2, undefined],
  ['ios', 2, 20],
] as const)('on %s at font scale %f a line height of 20 becomes %s', (system, fontScale, lineHeight) => {
  // Both must be set before the render, since `Text` reads the system and the font scale while
  // rendering. Its cap is 1.3: a scale of exactly 1.3 is not above it and keeps 20, while 2 is and
  // loses the line height on Android.
  jest.replaceProperty(Platform, 'OS', system)
  jest.spyOn(PixelRatio, 'getFontScale').mockReturnValue(fontScale)
  render(<Text style={{ fontSize: 14, lineHeight: 20 }}>Встреча</Text>)
  expect(screen.getByText('Встреча')).toHaveStyle({ fontSize: 14, lineHeight })
})
