import type { LibraryPhoto } from './photoLibrary.native'

export type { LibraryPhoto }

/** Browsers show a page only the files that the person picks. */
export const hasPhotoLibrary = false
export const readNewestPhotos = async (_limit: number): Promise<LibraryPhoto[] | null> => null

/** Saving needs no permission: the photo goes to the downloads. */
export const mayAddPhotos = async (): Promise<boolean> => true

export async function addPhoto(fileUri: string): Promise<void> {
  const link = document.createElement('a')
  link.href = fileUri
  link.download = 'photo.jpg'
  link.click()
}
