import { type Href, router } from 'expo-router'

import { askUser } from '@/lib/device/dialogs/askUser'
import { goBackBeforeReload } from '@/lib/device/window/pageHistory'

export interface FilledForm {
  screen?: { isFocused: () => boolean; getState: () => { type: string } }
  /** Its user was asked, and agreed to lose what they typed. */
  isGivenUp?: boolean
}

/** The open forms in which something was typed that isn't saved. `useFormBack` keeps them here. */
export const filledForms = new Set<FilledForm>()

let isAsking = false

/** The tabs stay, with what is filled in beside their lists. */
const liesOverTabs = ({ screen }: FilledForm): boolean => screen?.getState().type !== 'tab'

/** Closes screens by `close`: at once, or if a form is among them, only when the user gives up what they typed there. */
export async function closeScreens(
  close: () => void,
  isClosing: (form: FilledForm) => boolean = liesOverTabs,
): Promise<void> {
  const closing = [...filledForms].filter(isClosing)
  if (closing.length > 0) {
    if (isAsking) return
    isAsking = true
    const isGivenUp = await askUser({
      title: 'Закрыть без сохранения?',
      message: 'То, что вы заполнили, пропадёт.',
      confirm: 'Закрыть',
      cancel: 'Остаться',
      danger: true,
    })
    isAsking = false
    // Photos may have arrived meanwhile, and the form has saved and closed itself.
    if (!isGivenUp || !closing.some(isClosing)) return
    closing.forEach(form => (form.isGivenUp = true))
  }
  close()
}

/** `goBack` without a question, for a page whose record is deleted: what was filled in there has gone with it. */
export function stepOut(): void {
  if (router.canGoBack()) router.back()
  else if (!goBackBeforeReload()) router.replace('/')
}

/** Closes the screen in front, or a form that it shows in its own place. */
export const closeInFront = (close: () => void): Promise<void> =>
  closeScreens(close, ({ screen }) => screen?.isFocused() ?? true)

/** To the screen before. One that was opened by its address has none: from there the way leads home. */
export const goBack = (): Promise<void> => closeInFront(stepOut)

/**
 * From the editor of a record that was deleted to the list of its kind. The record's own page, from which the editor
 * was opened, must not stay beneath: `dismissTo` leaves it there when no list was open before.
 */
export function leaveDeleted(list: Href): void {
  if (router.canDismiss()) router.dismiss()
  router.dismissTo(list)
}
