/** What the service remembers of files. */

export interface StoredFile {
  type: string
  bytes: Buffer
}

export const uploadRecords = () => ({
  files: new Map<string, StoredFile>(),
})
