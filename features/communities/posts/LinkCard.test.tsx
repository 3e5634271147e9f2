/*
 * Checks that a broken preview picture goes while the title stays, and that the same mounted card
 * then shows another picture.
 */
import { render, screen, waitFor } from '@testing-library/react-native'

import { LinkCard } from './LinkCard'

// Stands in for the media cache: an address containing "broken" resolves to null, any other to
// itself.
jest.mock('@/lib/storage/mediaCache', () => ({
  mediaKey: (url: string) => url,
  peekMedia: () => null,
  cachedMedia: async (url: string) => (url.includes('broken') ? null : url),
}))

const previewWith = (imageUrl: string) => ({
  url: 'https://a.ru',
  siteName: null,
  title: 'Афиша',
  description: null,
  imageUrl,
})

test('a picture that fails goes away, but not for the next post that the card is used for', async () => {
  render(<LinkCard preview={previewWith('https://a.ru/broken.png')} />)
  await waitFor(() => expect(screen.queryByTestId('link-picture')).not.toBeOnTheScreen())
  expect(screen.getByText('Афиша')).toBeOnTheScreen()

  // `rerender` keeps the component's state, so a plain "failed" flag would hide this picture too.
  screen.rerender(<LinkCard preview={previewWith('https://a.ru/fine.png')} />)
  expect(await screen.findByTestId('link-picture')).toBeOnTheScreen()
})
