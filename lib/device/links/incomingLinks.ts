import { Linking } from 'react-native'

/** Tells of the link that opened the app and of each later one, until the returned function is called. */
export function watchIncomingLinks(onLink: (url: string) => void): () => void {
  let isLeft = false
  Linking.getInitialURL().then(
    url => {
      if (url && !isLeft) onLink(url)
    },
    () => {},
  )
  const later = Linking.addEventListener('url', ({ url }) => onLink(url))
  return () => {
    isLeft = true
    later.remove()
  }
}
