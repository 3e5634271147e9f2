/** Making pictures smaller before they travel. */

/** A JPEG copy with the given longest side, or null when the picture is no larger than that. */
export async function shrinkImage(uri: string, longestSide: number, quality: number): Promise<string | null> {
  const picture = await createImageBitmap(await (await fetch(uri)).blob())
  const scale = longestSide / Math.max(picture.width, picture.height)
  if (scale >= 1) return null

  const canvas = document.createElement('canvas')
  canvas.width = Math.round(picture.width * scale)
  canvas.height = Math.round(picture.height * scale)
  canvas.getContext('2d')!.drawImage(picture, 0, 0, canvas.width, canvas.height)
  const copy = await new Promise<Blob | null>(resolve => canvas.toBlob(resolve, 'image/jpeg', quality))
  if (!copy) throw new Error('picture could not be saved')
  return URL.createObjectURL(copy)
}
