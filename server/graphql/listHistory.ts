/*
 * Answers the queries about past lists: it finds them with `findLists`, puts them into groups by
 * day or by template, and turns each group into a row of counts. The grouped rows are then cut
 * into pages, while the summary is a single row over everything found. A row carries only
 * `listId`, from which `ListInstanceStats.listTemplate` looks up the template when a query asks
 * for it.
 */
import { toGlobalId } from "../../app/core/globalId";
import { groupBy } from "../../app/core/records/groupBy";
import { knownZone } from "../../app/core/time/knownZone";
import type { Arguments, ListInstanceStatsFilter } from "../../app/graphql/schema/inputs";
import type { Row } from "../data/tables";
import { connection, isDescending, pageOf } from "./connections";
import { type Answers, type LocatedRow, rowOf, type ServerContext } from "./context";
import { countList, countOutcomes, findLists, groupByTemplate, pastTimeOf } from "./countedLists";
import { rowNamedBy, zoneOf } from "./rows";

const count = (lists: readonly LocatedRow[], context: ServerContext) => ({
  ...countOutcomes(lists, countList, context),
  totalCount: lists.length,
  instanceCount: lists.length,
});

/** The latest day first. */
function groupByDay(
  lists: readonly LocatedRow[],
  filter: ListInstanceStatsFilter | null | undefined,
  context: ServerContext,
) {
  // Swedish writes dates as 2026-03-12. Made once, since a year has thousands of lists.
  const calendar = new Intl.DateTimeFormat("sv", { timeZone: knownZone(zoneOf(context)) ?? undefined });
  // Times are stored in seconds, so they are multiplied by 1000 before the calendar formats them.
  const timeOf = (list: LocatedRow) =>
    filter?.groupByTimestamp === "DEADLINE" ? Number(list.deadline) : pastTimeOf(list);
  const days = groupBy(lists, (list) => calendar.format(timeOf(list) * 1000));
  // Dates written year first sort as text in the order of time, so comparing strings is enough.
  return [...days].toSorted(([a], [b]) => b.localeCompare(a));
}

async function groupLists(args: Arguments["Query"]["allListInstanceStats"], context: ServerContext) {
  const { filter } = args;
  const lists = await findLists(filter, context);
  const groupOf = (members: readonly LocatedRow[], values: Row) =>
    rowOf(context.locationId, { ...count(members, context), ...values });
  // Anything but "LIST", a missing filter included, groups by day.
  if (filter?.groupByType !== "LIST")
    return groupByDay(lists, filter, context).map(([instanceDate, members]) =>
      groupOf(members, { instanceDate }),
    );
  const templates = groupByTemplate(lists, context).map(({ listId, lists: members }) =>
    groupOf(members, { listId }),
  );
  // The direction asked for matters to templates only; days have returned above in their fixed
  // order.
  return isDescending(args) ? templates.toReversed() : templates;
}

/** The history of a location's lists, by the rules that its devices show lists by. */
export const listHistoryAnswers: Answers = {
  Query: {
    async listInstanceStats(_, { filter }, context) {
      const lists = await findLists(filter, context);
      // One distinct template gives its id, and two or more give null. With no lists `only` is
      // undefined, which also becomes null, and the row still comes back with an `instanceCount`
      // of 0.
      const [only, ...others] = new Set(lists.map(({ listId }) => listId));
      return [
        rowOf(context.locationId, {
          ...count(lists, context),
          listId: others.length === 0 ? (only ?? null) : null,
        }),
      ];
    },
    allListInstanceStats: async (_, args, context) => pageOf(await groupLists(args, context), args),
    allListInstances: connection("listInstances", "ListInstance"),
  },
  ListInstanceStats: { listTemplate: rowNamedBy("ListTemplate", "listId") },
  ListTemplate: {
    async listInstanceCount({ id }, { filter }, context) {
      const listTemplateIds = [toGlobalId("ListTemplate", String(id))];
      // These two values stand after the spread so that the caller's filter can't widen the count
      // to other templates or to sections.
      return (await findLists({ ...filter, listTemplateIds, isSublist: false }, context)).length;
    },
  },
};
