import { toGlobalId } from "../../app/core/globalId";
import { inZone } from "../../app/core/time";
import { rootRows } from "../../app/graphql/execution/plainResolver";
import { sql } from "../../app/graphql/execution/sql";
import type { ListInstancesFilter } from "../../app/graphql/fields/listInstancesFilter";
import { groupBy } from "../../app/listEngine/groupBy";
import { connection, pageOf, type PageArgs } from "./connections";
import { type Answers, type LocatedRow, nowIn, rowOf, type ServerContext } from "./context";
import { rowNamedBy } from "./rows";

interface StatsFilter extends ListInstancesFilter {
  readonly groupByType?: "DAY" | "LIST" | null;
  readonly groupByTimestamp?: "DISPLAY" | "DEADLINE" | null;
}

interface StatsArgs extends PageArgs {
  readonly filter?: StatsFilter | null;
}

type Outcome = "onTimeCount" | "lateCount" | "incompleteCount" | "outstandingCount";

const outcomeOf = ({ completionTime, deadline }: LocatedRow, now: number): Outcome => {
  const due = Number(deadline ?? Infinity);
  if (completionTime) return Number(completionTime) <= due ? "onTimeCount" : "lateCount";
  return due < now ? "incompleteCount" : "outstandingCount";
};

const count = (lists: readonly LocatedRow[], now: number) => {
  const counts = { onTimeCount: 0, lateCount: 0, incompleteCount: 0, outstandingCount: 0 };
  for (const list of lists) counts[outcomeOf(list, now)] += 1;
  return { ...counts, totalCount: lists.length, instanceCount: lists.length };
};

const findLists = ({ filter, ...args }: StatsArgs, context: ServerContext) =>
  rootRows(
    "listInstances",
    "ListInstance",
    { ...args, filter: { completionStatus: "BOTH", ...filter } },
    context,
    rowOf(context.locationId),
  ) as Promise<readonly LocatedRow[]>;

const zoneOf = async (context: ServerContext): Promise<string> => {
  const [location] = await context.query(sql`SELECT timezone FROM Location WHERE id = ${context.locationId}`);
  return String(location?.timezone ?? "UTC");
};

/** Devices keep records by their id, so the same group of another window needs another one. */
const idOf = (filter: unknown, group: string): string =>
  Buffer.from(JSON.stringify([filter, group])).toString("base64");

async function groupLists(args: StatsArgs, context: ServerContext): Promise<readonly LocatedRow[]> {
  const { filter, sortOrder } = args;
  const lists = await findLists({ filter }, context);
  const zone = await zoneOf(context);
  const timeOf = (list: LocatedRow) =>
    Number(filter?.groupByTimestamp === "DEADLINE" ? list.deadline : list.displayTime);
  const byDay = filter?.groupByType !== "LIST";
  const groups = groupBy(lists, (list) =>
    byDay ? inZone(timeOf(list), zone).format("YYYY-MM-DD") : String(list.listId),
  );
  const titles = byDay ? null : await titlesOf(context);
  const now = nowIn(context);
  const rows = [...groups].map(([group, members]) => ({
    order: titles?.get(group) ?? group,
    row: rowOf(context.locationId, {
      ...count(members, now),
      id: idOf(filter, group),
      ...(byDay ? { instanceDate: group } : { listId: group }),
    }),
  }));
  const way = byDay || sortOrder?.orderDirection?.toUpperCase() === "DESC" ? -1 : 1;
  return rows.toSorted((a, b) => way * a.order.localeCompare(b.order)).map(({ row }) => row);
}

const titlesOf = async (context: ServerContext): Promise<ReadonlyMap<string, string>> => {
  const templates = await context.query(sql`SELECT id, title FROM ListTemplate`);
  return new Map(templates.map(({ id, title }) => [String(id), String(title ?? "")]));
};

/** The history of a location's lists, by the rules that its devices show lists by. */
export const listHistoryAnswers: Answers = {
  Query: {
    async listInstanceStats(_, args: StatsArgs, context) {
      const { filter } = args;
      const lists = await findLists(args, context);
      const [only, ...others] = new Set(lists.map(({ listId }) => listId));
      return [
        rowOf(context.locationId, {
          ...count(lists, nowIn(context)),
          id: idOf(filter, "all"),
          listId: others.length === 0 ? (only ?? null) : null,
        }),
      ];
    },
    allListInstanceStats: async (_, args: StatsArgs, context) =>
      pageOf(await groupLists(args, context), args),
    allListInstances: connection("listInstances", "ListInstance"),
  },
  ListInstanceStats: { listTemplate: rowNamedBy("ListTemplate", "listId") },
  ListTemplate: {
    async listInstanceCount({ id }, { filter }: { readonly filter: ListInstancesFilter }, context) {
      const listTemplateIds = [toGlobalId("ListTemplate", String(id))];
      return (await findLists({ filter: { ...filter, listTemplateIds } }, context)).length;
    },
  },
};
