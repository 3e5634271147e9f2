import type { TaskEvent } from './taskTypes'

/** Browsers wake no page for work in the background, so the task never runs. */
export const defineTask = (_name: string, _run: (event: TaskEvent) => Promise<void>): void => {}

export const countRegisteredTasks = async (): Promise<number> => 0
