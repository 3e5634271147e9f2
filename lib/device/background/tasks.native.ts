/** Work that the system wakes the app for. Tasks are defined while the app loads, before anything is drawn. */
import * as TaskManager from 'expo-task-manager'

import type { TaskEvent } from './taskTypes'

export const defineTask = (name: string, run: (event: TaskEvent) => Promise<void>): void =>
  TaskManager.defineTask(name, run)

/** How many tasks the system would wake the app for. */
export const countRegisteredTasks = async (): Promise<number> => (await TaskManager.getRegisteredTasksAsync()).length
