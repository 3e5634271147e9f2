/** A modal window of the browser's own, for what a phone asks in dialogs of its system. */
import { typesetWords } from '@/lib/text/typesetWords'
import { darkTheme, Fonts, lightTheme, SHAPE, type Theme, Type } from '@/ui/theme'

import { shieldSpot } from '../taps/shieldSpot'
import { takeBrowserBack } from '../window/pageHistory.web'

/** Of the words under the title, if there are any: a screen reader says them as the window opens. */
export const MESSAGE_ID = 'browser-dialog-message'

interface DialogProps {
  title: string
  content: HTMLElement
  /** The buttons that answer; without any the person can only back out. */
  answers?: readonly { label: string; danger?: boolean }[]
  /** The label of the button that backs out. */
  cancel?: string
}

interface BrowserDialog {
  /** Settles when the window is gone, with the label of the answer; null when the person has backed out. */
  closed: Promise<string | null>
  close: () => void
}

export function openBrowserDialog({ title, content, answers = [], cancel = 'Отмена' }: DialogProps): BrowserDialog {
  const dark = window.matchMedia('(prefers-color-scheme: dark)').matches
  const close = () => dialog.close()
  const heading = element('h2', { id: 'browser-dialog-title', textContent: typesetWords(title) })
  // No submit button: Enter would press it as the first of the form.
  const cancelButton = element('button', { type: 'button', textContent: cancel, onclick: close })
  const answerButtons = answers.map(({ label, danger }) =>
    element('button', { textContent: typesetWords(label), value: label, className: danger ? 'danger' : '' }),
  )
  const buttons = element('div', { className: answers.length > 1 ? 'stacked' : '' }, cancelButton, ...answerButtons)
  const dialog = element(
    'dialog',
    { className: 'browser-dialog' },
    element('style', { textContent: lookOf(dark ? darkTheme : lightTheme) }),
    element('form', { method: 'dialog' }, heading, content, buttons),
  )
  dialog.setAttribute('aria-labelledby', heading.id)
  dialog.setAttribute('aria-describedby', MESSAGE_ID)
  dialog.addEventListener('keydown', keepEscape)
  // On the click's way down: afterwards the window may be closed already, and its last change missed.
  buttons.addEventListener('click', click => shieldSpot(click, buttons), { capture: true })
  dialog.addEventListener('close', takeBrowserBack(close, 'above'))
  // The question was about the page that Forward has left, or a Back that could not be taken.
  window.addEventListener('popstate', close)
  document.body.append(dialog)
  dialog.showModal()

  const closed = new Promise<string | null>(resolve => {
    dialog.addEventListener('close', () => {
      window.removeEventListener('popstate', close)
      dialog.remove()
      resolve(dialog.returnValue || null)
    })
  })
  return { closed, close }
}

export function element<Tag extends keyof HTMLElementTagNameMap>(
  tag: Tag,
  props: Partial<HTMLElementTagNameMap[Tag]>,
  ...children: HTMLElement[]
): HTMLElementTagNameMap[Tag] {
  const made = Object.assign(document.createElement(tag), props)
  made.append(...children)
  return made
}

/** Escape closes this window on its way down; a sheet behind it would take the way up for its own. */
function keepEscape({ key }: KeyboardEvent): void {
  if (key !== 'Escape') return
  window.addEventListener('keyup', event => event.stopPropagation(), { capture: true, once: true })
}

const lookOf = (theme: Theme): string => `
  .browser-dialog {
    box-sizing: border-box; width: min(340px, calc(100vw - 32px)); padding: 20px; color-scheme: ${theme.scheme};
    color: ${theme.ink}; background: ${theme.surface}; font: ${Type.body}px/20px ${Fonts.regular};
    border: ${SHAPE.borderWidth}px solid ${theme.line}; border-radius: ${SHAPE.radiusSheet}px;
    box-shadow: ${SHAPE.shadow.sheet}px ${SHAPE.shadow.sheet}px 0 ${theme.shadow};
  }
  .browser-dialog::backdrop { background: rgba(16,16,16,0.42); }
  .browser-dialog form { display: flex; flex-direction: column; gap: 16px; }
  .browser-dialog h2 { margin: 0; font: ${Type.screen}px/22px ${Fonts.bold}; }
  .browser-dialog p { margin: 0; color: ${theme.muted}; }
  .browser-dialog div { display: flex; justify-content: flex-end; gap: 10px; }
  .browser-dialog .stacked { flex-direction: column; }
  .browser-dialog .stacked button:not([value]) { order: 1; }
  .browser-dialog input, .browser-dialog button {
    box-sizing: border-box; min-height: 44px; padding: 6px 16px; color: inherit; background: ${theme.surface};
    font: ${Type.bodyStrong}px ${Fonts.semiBold}; border: ${SHAPE.borderWidth}px solid ${theme.line};
    border-radius: ${SHAPE.radiusField}px;
  }
  .browser-dialog button { border-radius: ${SHAPE.radiusPill}px; font-family: ${Fonts.bold}; cursor: pointer; }
  .browser-dialog button[value] { color: ${theme.btnInk}; background: ${theme.btn}; }
  .browser-dialog button.danger { color: ${theme.danger}; background: ${theme.surface}; }
  .browser-dialog :focus-visible { outline: 2px solid ${theme.ink}; outline-offset: 3px; }
`
