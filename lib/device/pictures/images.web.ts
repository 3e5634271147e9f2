/** Making pictures smaller, and silent about where they were taken, before they travel. */

/** A JPEG copy without anything but the picture, no longer than `longestSide`; null when a small one `mayStay` as it is. */
export async function copyAsJpeg(
  uri: string,
  longestSide: number,
  quality: number,
  mayStay: boolean,
): Promise<string | null> {
  const picture = await createImageBitmap(await (await fetch(uri)).blob())
  const scale = Math.min(1, longestSide / Math.max(picture.width, picture.height))
  if (scale === 1 && mayStay) return null

  const canvas = document.createElement('canvas')
  canvas.width = Math.round(picture.width * scale)
  canvas.height = Math.round(picture.height * scale)
  canvas.getContext('2d')!.drawImage(picture, 0, 0, canvas.width, canvas.height)
  const copy = await new Promise<Blob | null>(resolve => canvas.toBlob(resolve, 'image/jpeg', quality))
  if (!copy) throw new Error('picture could not be saved')
  return URL.createObjectURL(copy)
}
