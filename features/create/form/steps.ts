/** The steps of the creation form. */
export type StepTitle = 'Основное' | 'О чём' | 'Время' | 'Место' | 'Маршрут' | 'Жильё' | 'Кто идёт' | 'Доступ'

/** Editing a meeting that is no trip. */
export const BASE_STEPS: StepTitle[] = ['Основное', 'Время', 'Место', 'Кто идёт', 'Доступ']
export const MEETING_STEPS: StepTitle[] = ['Основное', 'О чём', 'Время', 'Место', 'Кто идёт', 'Доступ']
export const TRIP_STEPS: StepTitle[] = ['Основное', 'Время', 'Место', 'Маршрут', 'Жильё', 'Кто идёт', 'Доступ']
