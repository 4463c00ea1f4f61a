import { getId } from "../../app/core/globalId";
import { rootRows } from "../../app/graphql/execution/plainResolver";
import type { ListInstancesFilter } from "../../app/graphql/fields/listInstancesFilter";
import { groupBy } from "../../app/listEngine/groupBy";
import { savedReports } from "../demo/reports";
import { pageOf } from "./connections";
import { type Answers, type LocatedRow, nowIn, rowOf, type ServerContext } from "./context";
import { rowNamedBy } from "./rows";

interface StatsFilter extends ListInstancesFilter {
  readonly locationIds?: readonly string[] | null;
}

interface StatsArgs {
  readonly filter: StatsFilter;
}

/** Those that are named, as far as they belong to the company; without names the one that asks. */
const locationsOf = ({ locationIds }: StatsFilter, context: ServerContext): readonly string[] => {
  if (!locationIds) return [context.locationId];
  const named = new Set(locationIds.map(getId));
  return context.locationIds.filter((id) => named.has(id));
};

const findLists = async (filter: StatsFilter, context: ServerContext): Promise<readonly LocatedRow[]> => {
  const args = { filter: { completionStatus: "BOTH", ...filter } };
  const found = await Promise.all(
    locationsOf(filter, context).map((id) =>
      rootRows("listInstances", "ListInstance", args, context, rowOf(id)),
    ),
  );
  return found.flat() as readonly LocatedRow[];
};

const NOTHING = {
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

interface Counts {
  readonly onTime: number;
  readonly late: number;
  readonly open: number;
}

type Count = (list: LocatedRow) => Counts;

const countItems: Count = ({ onTimeCount, lateCount, incompleteCount }) => ({
  onTime: Number(onTimeCount ?? 0),
  late: Number(lateCount ?? 0),
  open: Number(incompleteCount ?? 0),
});

const countList: Count = ({ completionTime, deadline }) => {
  const isLate = Number(completionTime) > Number(deadline ?? Infinity);
  return {
    onTime: completionTime && !isLate ? 1 : 0,
    late: completionTime && isLate ? 1 : 0,
    open: completionTime ? 0 : 1,
  };
};

/** A list is over when it is submitted or has expired. Until it expires it also counts among those in progress. */
const addUp = (lists: readonly LocatedRow[], count: Count, now: number) => {
  const sum = { ...NOTHING };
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
    const isPastDue = Number(list.deadline ?? Infinity) < now;
    sum[isPastDue ? "inProgressPastDueCount" : "inProgressToDoCount"] += open;
    sum.inProgressDoneLateCount += late;
    sum.inProgressDoneOnTimeCount += onTime;
    sum.totalInProgressCount += open + late + onTime;
  }
  return sum;
};

const summary =
  (count: Count) =>
  async (_: LocatedRow, { filter }: StatsArgs, context: ServerContext) =>
    addUp(await findLists(filter, context), count, nowIn(context));

const byTemplate =
  (count: Count) =>
  async (_: LocatedRow, { filter }: StatsArgs, context: ServerContext) => {
    const groups = groupBy(await findLists(filter, context), ({ listId }) => String(listId));
    const rows = [...groups].map(([listId, lists]) => ({
      ...lists[0],
      ...addUp(lists, count, nowIn(context)),
      listId,
    }));
    return pageOf(rows, {});
  };

export const reportAnswers: Answers = {
  Query: {
    reportFilters: (_, { reportTypes }: { readonly reportTypes?: readonly string[] | null }) =>
      savedReports.filter(({ reportType }) => reportTypes?.includes(reportType) ?? true),
    reportFilter: (_, { id }: { readonly id: string }) =>
      savedReports.find((report) => report.id === id) ?? null,
    allItemCompletionStatsSummary: summary(countItems),
    allItemCompletionStatsByList: byTemplate(countItems),
    allListsCompletionStatsSummary: summary(countList),
    allListsCompletionStats: byTemplate(countList),
    async allLocationStats(_, { filter }: StatsArgs, context) {
      const counts = (await findLists(filter, context)).map(countItems);
      const sum = (key: keyof Counts) => counts.reduce((total, one) => total + one[key], 0);
      const [onTimeCount, lateCount, incompleteCount] = [sum("onTime"), sum("late"), sum("open")];
      const totalCount = onTimeCount + lateCount + incompleteCount;
      return pageOf(
        [{ id: "all", onTimeCount, lateCount, incompleteCount, totalCount, outstandingCount: 0 }],
        {},
      );
    },
    listInstances: (_, { filter, ...args }: StatsArgs, context) =>
      filter?.locationIds
        ? findLists(filter, context)
        : rootRows("listInstances", "ListInstance", { filter, ...args }, context),
  },
  ReportFilter: { id: ({ id }) => id, fields: ({ fields }) => fields },
  CompletionStats: { listTemplate: rowNamedBy("ListTemplate", "listId") },
  ListInstance: {
    stats: ({ deadline, incompleteCount, completionTime }, _, context) => ({
      outstandingCount:
        !completionTime && Number(deadline ?? Infinity) >= nowIn(context) ? incompleteCount : 0,
    }),
  },
};
