import { firstNameOf } from './format'

const wordsOf = (name?: string | null): string[] => name?.trim().split(/\s+/) ?? []

function withLetter(name?: string | null): string {
  const [letter] = wordsOf(name)[1] ?? ''
  return letter ? `${firstNameOf(name)}\u00a0${letter}` : firstNameOf(name)
}

const wholeName = (name?: string | null): string => wordsOf(name).join(' ')

const FORMS = [firstNameOf, withLetter, wholeName]

/** Calls people by their first names, and by as much more as tells them apart: Анна К, or else Анна Котова */
export function namesApart(fullNames: (string | undefined)[]): (fullName?: string) => string {
  const people = [...new Set(fullNames.map(wholeName))]
  const shared = FORMS.map(form => {
    const names = people.map(form)
    return new Set(names.filter((name, index) => names.indexOf(name) < index))
  })
  return fullName => {
    const form = FORMS.find((short, index) => !shared[index]?.has(short(fullName))) ?? wholeName
    return form(fullName)
  }
}
