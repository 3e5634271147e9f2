/** What is asked in a dialog of the system. */

interface Wording {
  title: string
  message?: string
  /** The label of the button that backs out: "Отмена" unless told otherwise. */
  cancel?: string
}

/** Comes before something that can't be undone, or that leads elsewhere. */
export interface Question extends Wording {
  /** The label of the button that confirms. */
  confirm: string
  /** Confirming destroys something. */
  danger?: boolean
}

export interface Choice<Value> {
  label: string
  value: Value
  danger?: boolean
}

export interface Choices<Value> extends Wording {
  /** Android shows three buttons at most, and one of them backs out. */
  choices: readonly [Choice<Value>] | readonly [Choice<Value>, Choice<Value>]
}
