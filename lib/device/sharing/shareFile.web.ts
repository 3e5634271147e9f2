/** Browsers put the file into the downloads, under its name. */
export async function shareFile(uri: string, { name }: { name: string; dialogTitle: string }): Promise<boolean> {
  const link = document.createElement('a')
  link.href = uri
  link.download = name
  link.click()
  return true
}
