/** Browsers wake no page for work in the background: a task runs only when the open page runs it. */
import type { TaskEvent } from './taskTypes'

const tasks = new Map<string, (event: TaskEvent) => Promise<void>>()

export const defineTask = (name: string, run: (event: TaskEvent) => Promise<void>): void => void tasks.set(name, run)

export const countRegisteredTasks = async (): Promise<number> => 0

/** For the browser's own modules, which stand in for the system. As on a phone, a failure ends only that run. */
export function runTask(name: string, event: TaskEvent): void {
  tasks
    .get(name)?.(event)
    .catch(() => {})
}
