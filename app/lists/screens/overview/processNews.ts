import { groupBy } from "../../../core/records/groupBy";
import { WorkflowInstanceStatus } from "../../../listEngine/constants";

/** One check of a process. */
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

/** Food in processes without a check that can be answered, by name. */
export interface ProcessNews {
  /** Only the server knows how they go on. */
  readonly awaited: readonly string[];
  readonly failed: readonly string[];
  /** One of those that failed today began on an earlier day. */
  readonly isFromEarlier: boolean;
}

/** `today` is when the day began. All times are unix seconds. */
export const getProcessNews = (checks: readonly Check[], now: number, today: number): ProcessNews => {
  const processes = groupBy(checks, ({ workflowInstance }) => workflowInstance?.id ?? "");
  const ended = [...processes.values()].flatMap((ofOne) => {
    const [{ instanceTitle, workflowInstance: process } = {}] = ofOne;
    const open = ofOne.filter(({ completionTimestamp }) => completionTimestamp == null);
    if (!process || open.some(({ expireTimestamp }) => (expireTimestamp ?? Infinity) > now)) return [];
    const hasFailed = process.status === WorkflowInstanceStatus.Fail;
    if (process.endTimestamp != null && !hasFailed) return [];
    // Until the server has said so, what nobody has measured in time tells it.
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
