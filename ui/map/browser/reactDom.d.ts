/** React DOM comes without types, and this is all we use of it. */
declare module 'react-dom' {
  export function createPortal(children: React.ReactNode, container: Element): React.ReactPortal
}
