/*
 * Turns the raw fields of a process into the texts shown in both the row and the summary.
 */
import { fromSeconds, inTextLanguage } from "../../../core/time";
import { t } from "../../../core/translator";
import { WorkflowInstanceStatus } from "../../../listEngine/constants";

/**
 * "Soup" and "B7" give "Soup, B7"; a missing or empty part takes its comma with it.
 */
export const getProcessDisplayName = (
  productName: string | null | undefined,
  batch: string | null | undefined,
): string => [productName, batch].filter(Boolean).join(", ");

export const getDisplayTime = (seconds: number): string =>
  inTextLanguage(fromSeconds(seconds)).format("h:mm A, MMM D");

interface Ended {
  readonly status?: string | null;
  readonly endTimestamp?: number | null;
}

export const checkHasFailed = ({ status }: Ended): boolean => status === WorkflowInstanceStatus.Fail;

/**
 * Failure is tested first, so a failed process with an end time still reads "Failed".
 */
export const getEndText = (process: Ended): string => {
  if (checkHasFailed(process)) return t("Failed");
  if (process.endTimestamp == null) return t("In progress");
  return t("Completed at %{time}", { time: getDisplayTime(process.endTimestamp) });
};
