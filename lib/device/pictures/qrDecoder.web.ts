import decoderUrl from 'zxing-wasm/reader/zxing_reader.wasm'

/** Loads the decoder that is served with the app. Left alone, the camera would fetch one from somebody else's host. */
export async function prepareQrDecoder(): Promise<void> {
  const { prepareZXingModule } = await import('barcode-detector')
  await prepareZXingModule({ overrides: { locateFile: () => decoderUrl }, fireImmediately: true })
}
