import { groupBy } from "../../../core/records/groupBy";
import { WorkflowInstanceStatus } from "../../../listEngine/constants";

/** One step of a process, which is a list. */
interface Check {
  readonly instanceTitle?: string | null;
  readonly completionTimestamp?: number | null;
  readonly expireTimestamp?: number | null;
  readonly workflowInstance?: {
    readonly id: string;
    readonly status?: string | null;
    readonly startTimestamp?: number | null;
    readonly endTimestamp?: number | null;
  } | null;
}

/** Names the food of processes that have no open step at the moment. */
export interface ProcessNews {
  /** Processes whose next step only the server can make. */
  readonly awaited: readonly string[];
  readonly failed: readonly string[];
  /** At least one process that failed today began on an earlier day. */
  readonly isFromEarlier: boolean;
}

/** `today` is the time at which the day began. All times are unix seconds. */
export const getProcessNews = (checks: readonly Check[], now: number, today: number): ProcessNews => {
  const processes = groupBy(checks, ({ workflowInstance }) => workflowInstance?.id ?? "");
  const ended = [...processes.values()].flatMap((ofOne) => {
    const [{ instanceTitle, workflowInstance: process } = {}] = ofOne;
    const open = ofOne.filter(({ completionTimestamp }) => completionTimestamp == null);
    if (!process || open.some(({ expireTimestamp }) => (expireTimestamp ?? Infinity) > now)) return [];
    const hasFailed = process.status === WorkflowInstanceStatus.Fail;
    if (process.endTimestamp != null && !hasFailed) return [];
    // Before the server has ended the process, an expired step without a measurement tells that it has failed.
    const failedAt = process.endTimestamp ?? open[0]?.expireTimestamp ?? null;
    return [{ name: instanceTitle ?? "", failedAt, startedAt: process.startTimestamp ?? today }];
  });
  const failed = ended.filter(({ failedAt }) => failedAt !== null && failedAt >= today);
  return {
    awaited: ended.flatMap(({ name, failedAt }) => (failedAt === null ? name : [])),
    failed: failed.map(({ name }) => name),
    isFromEarlier: failed.some(({ startedAt }) => startedAt < today),
  };
};
