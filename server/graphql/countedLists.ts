import { getId } from "../../app/core/globalId";
import { groupBy } from "../../app/core/records/groupBy";
import { rootRows } from "../../app/graphql/execution/plainResolver";
import { sql } from "../../app/graphql/execution/sql";
import type { ListInstancesFilter } from "../../app/graphql/fields/listInstancesFilter";
import { type LocatedRow, nowIn, rowOf, type ServerContext } from "./context";

/** The named locations as far as they belong to the company; all of them for an empty list, and for none this one. */
const locationsOf = ({ locationIds }: ListInstancesFilter, context: ServerContext): readonly string[] => {
  if (!locationIds) return [context.locationId];
  const named = new Set(locationIds.map(getId));
  return context.locationIds.filter((id) => named.size === 0 || named.has(id));
};

/**
 * Finds lists whether done or not, by the rules that devices show lists by. Lists below other lists come too unless the
 * filter says otherwise.
 */
export const findLists = async (
  filter: ListInstancesFilter | null | undefined,
  context: ServerContext,
): Promise<readonly LocatedRow[]> => {
  const levels = filter?.isSublist == null ? [false, true] : [filter.isSublist];
  const found = await Promise.all(
    locationsOf(filter ?? {}, context).flatMap((id) =>
      levels.map((isSublist) => {
        const args = { filter: { completionStatus: "BOTH", ...filter, isSublist } };
        return rootRows("listInstances", "ListInstance", args, context, rowOf(id));
      }),
    ),
  );
  return found.flat() as readonly LocatedRow[];
};

/** When a past list counts, as the rule for finding it says. */
export const pastTimeOf = ({ deadline, completionTime, displayTime }: LocatedRow): number =>
  Number((deadline === null ? completionTime : null) ?? displayTime);

interface TemplateGroup {
  readonly listId: string;
  readonly title: string;
  readonly lists: readonly LocatedRow[];
}

/** Groups lists by title. Locations share templates, so one group may have lists of several. */
export const groupByTemplate = (
  lists: readonly LocatedRow[],
  context: ServerContext,
): readonly TemplateGroup[] => {
  const groups = [...groupBy(lists, ({ listId }) => String(listId))].map(([listId, members]) => {
    const [template] = context.query(sql`SELECT title FROM ListTemplate WHERE id = ${listId}`, members[0]);
    return { listId, title: String(template?.title ?? ""), lists: members };
  });
  return groups.toSorted((a, b) => a.title.localeCompare(b.title));
};

/** How lists, or the items of lists, have ended. */
interface Outcome {
  readonly onTime: number;
  readonly late: number;
  readonly open: number;
}

export type Count = (list: LocatedRow) => Outcome;

export const countItems: Count = ({ onTimeCount, lateCount, incompleteCount }) => ({
  onTime: Number(onTimeCount ?? 0),
  late: Number(lateCount ?? 0),
  open: Number(incompleteCount ?? 0),
});

/**
 * A list that was submitted with open items isn't done. The check of a process is: food that has cooled in time did so,
 * whatever else its check asks.
 */
export const countList: Count = ({ completionTime, deadline, incompleteCount, workflowInstanceId }) => {
  const isDone = completionTime && (!incompleteCount || workflowInstanceId);
  const isLate = Number(completionTime) > Number(deadline ?? Infinity);
  return {
    onTime: isDone && !isLate ? 1 : 0,
    late: isDone && isLate ? 1 : 0,
    open: isDone ? 0 : 1,
  };
};

/**
 * Whether open items count as not done. Until a list is submitted or past its deadline there is still time for them. One
 * without a deadline has time until it expires.
 */
const isTooLate = ({ completionTime, deadline, expireTime }: LocatedRow, now: number): boolean =>
  Boolean(completionTime) || Number(deadline ?? expireTime ?? Infinity) < now;

export const countOutcomes = (lists: readonly LocatedRow[], count: Count, context: ServerContext) => {
  const now = nowIn(context);
  const sum = { onTimeCount: 0, lateCount: 0, incompleteCount: 0, outstandingCount: 0 };
  for (const list of lists) {
    const { onTime, late, open } = count(list);
    sum.onTimeCount += onTime;
    sum.lateCount += late;
    sum[isTooLate(list, now) ? "incompleteCount" : "outstandingCount"] += open;
  }
  return sum;
};

/** A list is over when it is submitted or has expired. Until it expires it also counts among those in progress. */
export const countByProgress = (lists: readonly LocatedRow[], count: Count, context: ServerContext) => {
  const now = nowIn(context);
  const sum = {
    missedCount: 0,
    completeLateCount: 0,
    completeOnTimeCount: 0,
    totalDoneCount: 0,
    inProgressToDoCount: 0,
    inProgressPastDueCount: 0,
    inProgressDoneLateCount: 0,
    inProgressDoneOnTimeCount: 0,
    totalInProgressCount: 0,
  };
  for (const list of lists) {
    const { onTime, late, open } = count(list);
    const hasExpired = Number(list.expireTime ?? Infinity) <= now;
    if (list.completionTime || hasExpired) {
      sum.missedCount += open;
      sum.completeLateCount += late;
      sum.completeOnTimeCount += onTime;
      sum.totalDoneCount += open + late + onTime;
    }
    if (hasExpired) continue;
    sum[isTooLate(list, now) ? "inProgressPastDueCount" : "inProgressToDoCount"] += open;
    sum.inProgressDoneLateCount += late;
    sum.inProgressDoneOnTimeCount += onTime;
    sum.totalInProgressCount += open + late + onTime;
  }
  return sum;
};
