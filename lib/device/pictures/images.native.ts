/** Making pictures smaller before they travel. */
import { ImageManipulator, SaveFormat } from 'expo-image-manipulator'

/** A JPEG copy with the given longest side, or null when the picture is no larger than that. */
export async function shrinkImage(uri: string, longestSide: number, quality: number): Promise<string | null> {
  const picture = ImageManipulator.manipulate(uri)
  const { width, height } = await picture.renderAsync()
  if (Math.max(width, height) <= longestSide) return null

  picture.resize(width >= height ? { width: longestSide } : { height: longestSide })
  const copy = await (await picture.renderAsync()).saveAsync({ format: SaveFormat.JPEG, compress: quality })
  return copy.uri
}
