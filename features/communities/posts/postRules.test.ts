/*
 * Runs tables of photo counts and addresses through the tile layout and the video check; of ten
 * photos, four get a tile and the last of these stands for the other six.
 */
import { isVideoLink, photoTiles } from './postRules'

test.each([
  [1, 'whole'],
  [2, 'square square'],
  [3, 'square square band'],
  [4, 'square square square square'],
  [10, 'square square square square+6'],
])('%i photos lie as %s', (count, layout) => {
  const tiles = photoTiles(Array.from({ length: count }, String))
  expect(tiles.map(({ shape, more }) => (more ? `${shape}+${more}` : shape)).join(' ')).toBe(layout)
})

test.each([
  ['https://YOUTU.BE/x', true],
  ['https://vk.com/video-1_2', true],
  ['https://vk.com/club1', false],
])('%s is a video: %s', (url, isVideo) => {
  expect(isVideoLink(url)).toBe(isVideo)
})
