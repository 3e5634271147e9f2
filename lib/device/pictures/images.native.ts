/** Making pictures smaller, and silent about where they were taken, before they travel. */
import { ImageManipulator, SaveFormat } from 'expo-image-manipulator'

/** A JPEG copy without anything but the picture, no longer than `longestSide`; null when a small one `mayStay` as it is. */
export async function copyAsJpeg(
  uri: string,
  longestSide: number,
  quality: number,
  mayStay: boolean,
): Promise<string | null> {
  const picture = ImageManipulator.manipulate(uri)
  const { width, height } = await picture.renderAsync()
  const isSmall = Math.max(width, height) <= longestSide
  if (isSmall && mayStay) return null

  if (!isSmall) picture.resize(width >= height ? { width: longestSide } : { height: longestSide })
  const copy = await (await picture.renderAsync()).saveAsync({ format: SaveFormat.JPEG, compress: quality })
  return copy.uri
}
