/** Whose a package is. */
export interface PackageIdentity {
  packageName: string
  /** SHA-256 of the signing certificates. */
  certificates: string[]
}

export interface DownloadOptions {
  onProgress: (progress: { bytesWritten: number; totalBytes: number }) => void
  signal: AbortSignal
}
