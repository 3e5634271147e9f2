import { useWhileFocused } from '../../async/focus'

const APP = 'Velmora'

/** Of the screens in front. The next one names the tab before the one that it covers lets go. */
const titles: { text?: string }[] = []

const nameTab = (): void => {
  const title = titles.at(-1)?.text
  document.title = title ? `${title} — ${APP}` : APP
}

/** Names the browser's tab after the page while that is in front. */
export function usePageTitle(text: string | undefined): void {
  const claimTab = () => {
    const title = { text }
    titles.push(title)
    nameTab()
    return () => {
      titles.splice(titles.indexOf(title), 1)
      nameTab()
    }
  }
  useWhileFocused(claimTab, !!text, text)
}
