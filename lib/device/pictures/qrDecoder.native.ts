/** A phone's camera reads codes by itself. */
export async function prepareQrDecoder(): Promise<void> {}
