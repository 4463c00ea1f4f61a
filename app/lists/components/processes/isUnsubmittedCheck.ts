interface Check {
  readonly completionTimestamp?: number | null;
  readonly lateCount?: number | null;
  readonly onTimeCount?: number | null;
  readonly workflowInstance?: { readonly endTimestamp?: number | null } | null;
}

/**
 * Whether something was entered in the check of a running process that nobody has submitted. What was measured in time
 * counts whenever that happens, so such a check doesn't expire.
 */
export const isUnsubmittedCheck = ({
  completionTimestamp,
  lateCount,
  onTimeCount,
  workflowInstance,
}: Check): boolean =>
  completionTimestamp == null &&
  workflowInstance != null &&
  workflowInstance.endTimestamp == null &&
  (lateCount ?? 0) + (onTimeCount ?? 0) > 0;
