/** The steps of the creation form. */
export type StepTitle = 'Основное' | 'О чём' | 'Время' | 'Место' | 'Маршрут' | 'Жильё' | 'Кто идёт' | 'Доступ'

interface FormStep {
  title: StepTitle
}

const steps = (...titles: StepTitle[]): FormStep[] => titles.map(title => ({ title }))

/** Editing a meeting that is no trip. */
export const BASE_STEPS = steps('Основное', 'Время', 'Место', 'Кто идёт', 'Доступ')
export const MEETING_STEPS = steps('Основное', 'О чём', 'Время', 'Место', 'Кто идёт', 'Доступ')
export const TRIP_STEPS = steps('Основное', 'Время', 'Место', 'Маршрут', 'Жильё', 'Кто идёт', 'Доступ')
