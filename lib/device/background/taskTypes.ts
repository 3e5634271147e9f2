/** Why the system woke a task; what `data` holds depends on the task, and is not checked yet. */
export interface TaskEvent {
  data: unknown
  error: { message: string } | null
}
