import { CTA, Fonts, SHAPE, Type } from '../theme'
import { toastText } from './toastText'

const SHOWN_MS = 3500

let shown: HTMLElement | undefined
let hiding: ReturnType<typeof setTimeout> | undefined

/** Reports a finished or failed action. The only toast of the app; a new one takes the place of the last. */
export function notify(title: string, message?: string): void {
  clearTimeout(hiding)
  shown?.remove()
  shown = document.createElement('div')
  shown.setAttribute('role', 'status')
  shown.textContent = toastText(title, message)
  Object.assign(shown.style, {
    position: 'fixed',
    left: '50%',
    bottom: '96px',
    transform: 'translateX(-50%)',
    zIndex: '10000',
    boxSizing: 'border-box',
    // Left to itself it would fit into the half of the window that lies right of `left`.
    width: 'max-content',
    maxWidth: 'min(420px, calc(100vw - 32px))',
    padding: '12px 18px',
    borderRadius: `${SHAPE.radiusCard}px`,
    border: `${SHAPE.borderWidth}px solid ${CTA}`,
    background: '#101010',
    color: '#EDEEE8',
    font: `${Type.body}px/20px ${Fonts.semiBold}`,
    pointerEvents: 'none',
  } satisfies Partial<CSSStyleDeclaration>)
  document.body.append(shown)
  hiding = setTimeout(() => shown?.remove(), SHOWN_MS)
}
