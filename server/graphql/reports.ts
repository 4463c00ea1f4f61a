/*
 * Answers the queries of reports and opens single records from whichever location keeps them.
 * Counts begin with findLists, which turns a filter into lists; these are then counted as items or
 * as whole lists, depending on the function that is passed in. The items of a saved report are
 * read from lists found the same way. A single list, item or note is looked for in the current
 * location first and then, for a signed-in person, in the others.
 */
import type { GraphQLResolveInfo } from "graphql";
import { parseGlobalId, parseId } from "../../app/graphql/execution/ids";
import { keptIn, resolveNode, resolvePlainly, rootRows } from "../../app/graphql/execution/plainResolver";
import { anyOf, sql } from "../../app/graphql/execution/sql";
import type { CompletionStatsFilter } from "../../app/graphql/schema/inputs";
import { READ_ONLY_TYPES } from "../../app/listEngine/counts/itemFacts";
import { getFilterByFields, getIsSublistFilter } from "../../app/reports/savedFilter";
import type { Row } from "../data/tables";
import { savedReports } from "../demo/reports";
import { isDescending, pageOf, type PageArgs } from "./connections";
import {
  type Answers,
  type FieldAnswer,
  homeOf,
  type LocatedRow,
  rowOf,
  type ServerContext,
} from "./context";
import {
  type Count,
  countByProgress,
  countItems,
  countList,
  countOutcomes,
  findLists,
  groupByTemplate,
  pastTimeOf,
} from "./countedLists";
import { rowNamedBy, rowsWhere, weekdayOfStart, zoneOf } from "./rows";

interface StatsArgs extends Pick<PageArgs, "sortOrder"> {
  readonly filter: CompletionStatsFilter;
}

/**
 * Takes the way of counting and returns the resolver, so that items and whole lists share one
 * path.
 */
const summary =
  (count: Count) =>
  async (_: LocatedRow, { filter }: StatsArgs, context: ServerContext) =>
    countByProgress(await findLists(filter, context), count, context);

type Counts = ReturnType<typeof countByProgress>;

/** A part of a total. Where nothing was counted it is -1, and so sorts below every share. */
const share = (part: number, total: number): number => (total === 0 ? -1 : part / total);

/** Shares by which the lines of a report can be sorted. */
const SHARES: Readonly<Record<string, (counts: Counts) => number>> = {
  // Late counts as complete: 2 on time and 1 late of 4 done give 0.75, where onTimePercent gives
  // 0.5.
  completePercent: (row) => share(row.completeOnTimeCount + row.completeLateCount, row.totalDoneCount),
  onTimePercent: (row) => share(row.completeOnTimeCount, row.totalDoneCount),
  latePercent: (row) => share(row.completeLateCount, row.totalDoneCount),
  incompletePercent: (row) => share(row.missedCount, row.totalDoneCount),
  // Measured against what is still in progress, unlike the shares above, which are parts of what
  // is done.
  outstandingPercent: (row) => share(row.inProgressToDoCount, row.totalInProgressCount),
};

const byTemplate = (count: Count) => async (_: LocatedRow, args: StatsArgs, context: ServerContext) => {
  const templates = groupByTemplate(await findLists(args.filter, context), context);
  const rows = templates.map(({ listId, lists }, position) => {
    const counts = countByProgress(lists, count, context);
    // These counts are no row of a table, so they are tied to the location of the template's first
    // list. The listId lets CompletionStats find the template later.
    const row = rowOf(homeOf(lists[0] ?? {}, context), { ...counts, listId });
    // Without a sort order, or with one that SHARES does not know, the position stands in and
    // keeps the order of groupByTemplate, or reverses it when descending.
    return { row, order: SHARES[args.sortOrder?.orderBy ?? ""]?.(counts) ?? position };
  });
  const way = isDescending(args) ? -1 : 1;
  return pageOf(
    rows.toSorted((a, b) => way * (a.order - b.order)).map(({ row }) => row),
    {},
  );
};

const findReport = (id: string) => savedReports.find((report) => report.id === id) ?? null;

/** All items of the lists that a report counts, answered or not. */
async function findReportedItems(id: string, context: ServerContext): Promise<readonly LocatedRow[]> {
  // The locations and the sort order of the report are dropped: findLists gets no locationIds, and
  // the query below sets its own order.
  const {
    locationIds: _,
    sortOrder: __,
    ...filter
  } = getFilterByFields(findReport(id)?.fields, {
    timezone: zoneOf(context),
    weekStartsOn: weekdayOfStart(context),
  });
  const lists = await findLists(
    { ...filter, isSublist: getIsSublistFilter(filter.listTemplateIds) },
    context,
  );
  // An item whose isDisplayed is null counts as displayed. Items of read-only types are left out,
  // and among equal completion times the items of one list stay together in their own order.
  return rowsWhere(
    context,
    "ItemResult",
    (item) => sql`${item}.active = 1 AND coalesce(${item}.isDisplayed, 1) = 1
      AND ${item}.listInstanceId IN ${anyOf(lists.map((list) => String(list.id)))}
      AND ${item}.itemTemplateId IN (SELECT id FROM ItemTemplate WHERE type NOT IN ${anyOf(READ_ONLY_TYPES)})
      ORDER BY ${item}.completionTime DESC, ${item}.listInstanceId, ${item}.sortOrder`,
  );
}

/**
 * The from row says which location to search; the rest is passed on as the resolver got it.
 */
type Find<Args> = (
  from: LocatedRow,
  ...asked: readonly [args: Args, context: ServerContext, info: GraphQLResolveInfo]
) => Promise<unknown>;

/**
 * Finds a record here, or else in the company's other locations: reports on all locations lead to lists of the others,
 * and to their notes.
 */
const findAnywhere =
  <Args>(find: Find<Args>): FieldAnswer<Args> =>
  async (source, args, context, info) => {
    const here = await resolvePlainly(source, args, context, info);
    // Without a signed-in person the search ends here, whether or not something was found.
    if (here || !context.personId) return here;
    const elsewhere = context.locationIds.filter((id) => id !== context.locationId);
    // All other locations are asked at once, each through a row that carries just its location. An
    // error in one of them rejects the whole search.
    const found = await Promise.all(elsewhere.map((id) => find(rowOf(id), args, context, info)));
    // If several locations have a match, the first in the order of locationIds wins, not the
    // fastest.
    return found.find(Boolean) ?? null;
  };

const findRow = (fieldName: string, typeName: string): FieldAnswer =>
  findAnywhere(async (from, args, context) => (await rootRows(fieldName, typeName, args, context, from))[0]);

const findItem = findRow("itemResult", "ItemResult");
const findNote = findAnywhere((from, args: { readonly id: string }, context, info) =>
  resolveNode(args, context, info, from),
);

/** Work orders and what they ask are kept in the shape of lists and items. */
const findWorkOrderRow = (table: string, id: Row[string] | undefined, context: ServerContext) =>
  rowsWhere(context, table, (row) => sql`${row}.id = ${id ?? null}`).map((row) => keptIn(table, row))[0];

export const reportAnswers: Answers = {
  Query: {
    listInstance: findRow("listInstance", "ListInstance"),
    /** Notes on a work order's property name it by this id too. */
    async itemResult(source, args, context, info) {
      const item = await findItem(source, args, context, info);
      // Work orders are tried last, after every location of the person, and never with nobody
      // signed in.
      if (item || !context.personId) return item;
      return findWorkOrderRow("WorkOrderInstanceProperty", parseGlobalId(args.id), context) ?? null;
    },
    // Just notes are looked for in other locations; any other type takes the plain path.
    node: (source, args, context, info) =>
      (parseId(args.id)?.type === "Note" ? findNote : resolvePlainly)(source, args, context, info),
    // Without reportTypes all reports are returned, but an empty list of types matches none.
    reportFilters: (_, { reportTypes }) =>
      savedReports.filter(({ reportType }) => reportTypes?.includes(reportType) ?? true),
    reportFilter: (_, { id }) => findReport(id),
    allItemCompletionStatsSummary: summary(countItems),
    allItemCompletionStatsByList: byTemplate(countItems),
    allListsCompletionStatsSummary: summary(countList),
    allListsCompletionStats: byTemplate(countList),
    async allLocationStats(_, { filter }, context) {
      const lists = await findLists(filter, context);
      const { onTimeCount, lateCount, incompleteCount, outstandingCount } = countOutcomes(
        lists,
        countItems,
        context,
      );
      // Outstanding items count as incomplete here: with 5 on time, 2 late, 1 incomplete and 2
      // outstanding, incompleteCount is 3 and totalCount 10. The outstandingCount is already part
      // of that total, so it must not be added again.
      const counts = { onTimeCount, lateCount, incompleteCount: incompleteCount + outstandingCount };
      const totalCount = onTimeCount + lateCount + counts.incompleteCount;
      return pageOf([{ id: "all", ...counts, outstandingCount, totalCount }], {});
    },
    async listInstances(source, args, context, info) {
      // Just a filter that names locations goes through findLists; even an empty list of them
      // does, since an empty array is truthy.
      if (!args.filter?.locationIds) return resolvePlainly(source, args, context, info);
      const lists = await findLists(args.filter, context);
      return lists.toSorted((a, b) => pastTimeOf(b) - pastTimeOf(a));
    },
    itemResults: (source, args, context, info) =>
      args.filter.reportFilterId
        ? findReportedItems(args.filter.reportFilterId, context)
        : resolvePlainly(source, args, context, info),
  },
  ReportFilter: { id: ({ id }) => id, fields: ({ fields }) => fields },
  CompletionStats: { listTemplate: rowNamedBy("ListTemplate", "listId") },
  ItemResult: {
    // An item may belong to a work order, whose id then stands in listInstanceId. No list is found
    // for it, so the work order is given in the shape of one.
    listInstance: async (item, args, context, info) =>
      (await resolvePlainly(item, args, context, info)) ??
      findWorkOrderRow("WorkOrderInstance", item.listInstanceId, context),
  },
  ListInstance: {
    stats: (list, _, context) => ({
      outstandingCount: countOutcomes([list], countItems, context).outstandingCount,
    }),
  },
};
