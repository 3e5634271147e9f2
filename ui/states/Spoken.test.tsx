/*
 * Follows one mounted `PhotoCount` through uploads that succeed and fail, and compares what it
 * says.
 */
import { render, screen } from '@testing-library/react-native'

import { PhotoCount } from './Spoken'

test('of photos one hears those that have arrived; after one that hasn’t only its error speaks', () => {
  // It redraws the same instance, so the links remembered during an upload carry over to the next
  // call.
  const heard = (urls: string[], uploading = false) => {
    screen.rerender(<PhotoCount of={urls} uploading={uploading} />)
    return screen.root.children.join('').replaceAll('\u00a0', ' ')
  }
  render(<PhotoCount of={['former']} uploading={false} />)
  expect(heard(['former'], true)).toBe('Фото загружается')
  expect(heard(['former'])).toBe('')
  expect(heard(['former'], true)).toBe('Фото загружается')
  // The links differ from the remembered "former", so the count speaks.
  expect(heard(['new'])).toBe('Фото: 1')
  expect(heard(['new'], true)).toBe('Фото загружается')
  expect(heard(['new'])).toBe('')
  expect(heard([])).toBe('')
})
