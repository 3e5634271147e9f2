import { Asset, AssetField, MediaType, Query, requestPermissionsAsync } from 'expo-media-library'

export interface LibraryPhoto {
  id: string
  /** The address under which the photo can be drawn and uploaded. */
  readUri: () => Promise<string>
}

export const hasPhotoLibrary = true

/** The newest photos first; null when the person gives no access. What they allowed in part counts as all there is. */
export async function readNewestPhotos(limit: number): Promise<LibraryPhoto[] | null> {
  const { granted } = await requestPermissionsAsync(false, ['photo'])
  if (!granted) return null
  const assets = await new Query()
    .eq(AssetField.MEDIA_TYPE, MediaType.IMAGE)
    .orderBy({ key: AssetField.CREATION_TIME, ascending: false })
    .limit(limit)
    .exe()
  return assets.map(asset => ({ id: asset.id, readUri: () => asset.getUri() }))
}

/** Whether the person lets us add photos to their library. */
export const mayAddPhotos = async (): Promise<boolean> => (await requestPermissionsAsync(true, ['photo'])).granted

export async function addPhoto(fileUri: string): Promise<void> {
  await Asset.create(fileUri)
}
