import { typesetWords } from '@/lib/text/typesetWords'

import { CTA, Fonts, SHAPE, Type } from '../theme'
import { toastText } from './toastText'

const SHOWN_MS = 3500

/** It has to stand there empty, as on Windows screen readers say nothing of a region that comes with its first words. */
const stack = openStack()

function openStack(): HTMLElement {
  const element = document.createElement('div')
  element.ariaLive = 'polite'
  Object.assign(element.style, {
    position: 'fixed',
    left: '50%',
    // Above a bar with two rows of buttons, or it would cover one.
    bottom: '168px',
    transform: 'translateX(-50%)',
    zIndex: '10000',
    display: 'flex',
    flexDirection: 'column',
    alignItems: 'center',
    gap: '8px',
    // Left to itself it would fit into the half of the window that lies right of `left`.
    width: 'max-content',
    maxWidth: 'min(420px, calc(100vw - 32px))',
    pointerEvents: 'none',
  } satisfies Partial<CSSStyleDeclaration>)
  document.body.append(element)
  return element
}

/** Reports a finished or failed action. The only toast of the app; one that follows soon stands below the last. */
export function notify(title: string, message?: string): void {
  const words = typesetWords(toastText(title, message))
  const repeated = Array.from(stack.children).find(shown => shown.textContent === words)
  repeated?.remove()

  const toast = document.createElement('div')
  toast.textContent = words
  Object.assign(toast.style, {
    boxSizing: 'border-box',
    maxWidth: '100%',
    padding: '12px 18px',
    borderRadius: `${SHAPE.radiusCard}px`,
    border: `${SHAPE.borderWidth}px solid ${CTA}`,
    background: '#101010',
    color: '#EDEEE8',
    font: `${Type.body}px/20px ${Fonts.semiBold}`,
  } satisfies Partial<CSSStyleDeclaration>)
  stack.append(toast)
  setTimeout(() => toast.remove(), SHOWN_MS)
}
