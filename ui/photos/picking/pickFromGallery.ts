import { launchImageLibraryAsync, requestMediaLibraryPermissionsAsync } from 'expo-image-picker'

/** Asks for the person's photos. What a refusal means is the screen's to say. */
export const mayReadGallery = async (): Promise<boolean> => (await requestMediaLibraryPermissionsAsync()).granted

interface Options {
  limit?: number
  quality?: number
  /** Lets the person crop the photo to a square. */
  square?: boolean
}

/** The addresses of the photos picked in the system's gallery; none when the person backs out. */
export async function pickFromGallery({ limit = 1, quality = 0.7, square }: Options = {}): Promise<string[]> {
  const { assets } = await launchImageLibraryAsync({
    mediaTypes: ['images'],
    quality,
    ...(limit > 1 && { allowsMultipleSelection: true, selectionLimit: limit }),
    ...(square && { allowsEditing: true, aspect: [1, 1] }),
  })
  // Browsers know no limit.
  return assets?.slice(0, limit).map(({ uri }) => uri) ?? []
}
