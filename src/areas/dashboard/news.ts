/** A department's targets and views were saved. */
export const DEPT_SET = 'deptSet'
/** The company's warning thresholds were saved. */
export const WARN_SET = 'warnSet'
