import { useWhileFocused } from '../../async/focus'

const APP = 'Velmora'

/** Of the screens in front. The next one names the tab before the one that it covers lets go. */
const titles: { text?: string }[] = []

let announcer: HTMLElement | undefined

/** Closed off: whoever looks through the page finds its title but once. */
function openAnnouncer(): HTMLElement {
  const host = document.body.appendChild(document.createElement('div'))
  Object.assign(host.style, { position: 'fixed', clipPath: 'inset(50%)' })
  const region = document.createElement('p')
  region.ariaLive = 'polite'
  host.attachShadow({ mode: 'closed' }).append(region)
  return region
}

/** Browsers read out the title of a page that they load, but not of one that the app opens. */
function nameTab(): void {
  const title = titles.at(-1)?.text ?? ''
  document.title = title ? `${title} — ${APP}` : APP
  if (!announcer) announcer = openAnnouncer()
  // Written again, it would be read out again.
  else if (announcer.textContent !== title) announcer.textContent = title
}

let naming: ReturnType<typeof setTimeout> | undefined

/** A page often opens under another name than it bears once it has loaded: read out is the last. */
function nameTabSoon(): void {
  clearTimeout(naming)
  naming = setTimeout(nameTab, 300)
}

/** Names the browser's tab after the page while that is in front. */
export function usePageTitle(text: string | undefined): void {
  const claimTab = () => {
    const title = { text }
    titles.push(title)
    nameTabSoon()
    return () => {
      titles.splice(titles.indexOf(title), 1)
      nameTabSoon()
    }
  }
  useWhileFocused(claimTab, !!text, text)
}
