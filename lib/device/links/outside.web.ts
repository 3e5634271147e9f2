import { downloadCopy } from '../../storage/mediaCache'
import { shareFile } from '../sharing/shareFile'
import { openOtherProgram } from '../window/pageHistory.web'

export async function openOutside(url: string): Promise<void> {
  if (!/^https?:/i.test(url)) return openOtherProgram(url)

  // Not with "noopener": then a blocked tab and an opened one would both answer null.
  const tab = window.open(url, '_blank')
  if (!tab) throw new Error('link: the browser opened no tab')
  tab.opener = null
}

export const openAboveApp = openOutside

/** Downloaded first: a tab would show the service's refusal as raw text. */
export async function openRemoteFile(url: string, name: string): Promise<void> {
  await shareFile(await downloadCopy(url, name), { name, dialogTitle: name })
}
