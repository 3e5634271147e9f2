/** A file in the app's cache folder. */
export interface StoredFile {
  path: string
  size: number
  /** In milliseconds since 1970. */
  modifiedAt: number
}

/** What the service answered to an upload. */
export interface UploadAnswer {
  status: number
  body: string
}
