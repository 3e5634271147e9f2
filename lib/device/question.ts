/** What `askUser` asks before something that can't be undone, or that leads elsewhere. */
export interface Question {
  title: string
  message: string
  /** The label of the button that confirms. */
  confirm: string
  /** "Отмена" unless told otherwise. */
  cancel?: string
  /** Confirming destroys something. */
  danger?: boolean
}
