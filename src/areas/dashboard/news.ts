/** A department's targets and views were saved. */
export const DEPT_SET = 'deptSet'
/** The company's warning thresholds were saved. */
export const WARN_SET = 'warnSet'
/** A salesman's thresholds, targets and views were saved. */
export const USER_SET = 'userSet'
/** A warning was ignored, or switched on again. */
export const WARNING_HANDLED = 'warningHandled'
