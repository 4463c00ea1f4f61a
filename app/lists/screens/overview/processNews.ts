import { ONE_HOUR_IN_SECONDS } from "../../../core/time";
import { WorkflowInstanceStatus } from "../../../listEngine/constants";

/** How long before midnight the evening begins. What fails from then on has to be known the next day. */
const EVENING = 6 * ONE_HOUR_IN_SECONDS;

/** One check of a process, which is a list. */
interface Check {
  readonly id: string;
  readonly completionTimestamp?: number | null;
  readonly deadlineTimestamp?: number | null;
  readonly displayTimestamp?: number | null;
  readonly expireTimestamp?: number | null;
}

interface Process {
  readonly id: string;
  readonly status?: string | null;
  readonly startTimestamp?: number | null;
  readonly endTimestamp?: number | null;
  readonly listInstances?: readonly Check[] | null;
}

interface Listed {
  readonly instanceTitle?: string | null;
  readonly workflowInstance?: Process | null;
}

export interface ComingCheck {
  readonly id: string;
  readonly name: string;
  readonly deadlineTimestamp: number | null;
}

export interface FailedProcess {
  readonly name: string;
  readonly endTimestamp: number;
}

/** Names the food of processes that have no check to do at the moment. */
export interface ProcessNews {
  /** Food that is held, and measured again when it is time. */
  readonly coming: readonly ComingCheck[];
  /** Processes of which only the server knows how they go on. */
  readonly awaited: readonly string[];
  readonly failed: readonly FailedProcess[];
  /** At least one process that has failed began on an earlier day. */
  readonly isFromEarlier: boolean;
}

/** Whether nobody has to know of the process any more: it has ended well, or before yesterday evening. */
const isPast = ({ endTimestamp, status }: Process, today: number): boolean =>
  endTimestamp != null && (status !== WorkflowInstanceStatus.Fail || endTimestamp < today - EVENING);

/** Whether one of the processes is in progress, or has failed since yesterday evening. */
export const hasPresentProcess = (lists: readonly Listed[], today: number): boolean =>
  lists.some(({ workflowInstance: process }) => process && !isPast(process, today));

/** `today` is the time at which the day began. All times are unix seconds. */
export const getProcessNews = (lists: readonly Listed[], now: number, today: number): ProcessNews => {
  const coming: ComingCheck[] = [];
  const awaited: string[] = [];
  const failed: FailedProcess[] = [];
  let isFromEarlier = false;
  const processes = new Map(lists.map((list) => [list.workflowInstance?.id, list]));
  for (const { instanceTitle, workflowInstance: process } of processes.values()) {
    if (!process || isPast(process, today)) continue;
    const name = instanceTitle ?? "";
    const { endTimestamp, startTimestamp, listInstances } = process;
    if (endTimestamp != null) {
      failed.push({ name, endTimestamp });
      isFromEarlier ||= (startTimestamp ?? today) < today;
      continue;
    }
    const open = listInstances?.find(({ completionTimestamp }) => completionTimestamp == null);
    if (open && (open.displayTimestamp ?? 0) > now)
      coming.push({ id: open.id, name, deadlineTimestamp: open.deadlineTimestamp ?? null });
    // Another device may have measured in time what nobody has measured here.
    else if (!open || (open.expireTimestamp ?? Infinity) <= now) awaited.push(name);
  }
  return { coming, awaited, failed, isFromEarlier };
};
