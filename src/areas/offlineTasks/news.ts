/** The news that a task was given back or finished. */
export const TASK_CHANGED = 'needRefresh'
