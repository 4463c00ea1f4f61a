import { call, fork, put, type SagaGenerator, select } from "typed-redux-saga";
import { pauseOrReturn } from "../../core/async/pause";
import { toGlobalId } from "../../core/globalId";
import { nowInSeconds } from "../../core/time";
import { dbManager, followTablesInTask } from "../../database";
import { anyOf, raw, sql, type Sql } from "../../graphql/execution/sql";
import { isListThere, isOfType } from "../../graphql/fields/listInstancesFilter";
import { withListsBelow } from "../../graphql/fields/listsBelow";
import { itemFactsSql, OPEN_ITEMS } from "../../listEngine/counts/itemFacts";
import { selectDeviceListsSettings } from "../../state/settings/selectors";
import { type AssignedItems, setAssignedItems } from "../state/dashboardStats";

const RELATED_TABLES = [
  "Group",
  "ItemAssignment",
  "ItemResult",
  "ItemResultSubListInstance",
  "ItemTemplate",
  "ListInstance",
  "ListPermission",
  "ListTemplate",
  "Person",
  "Person_Has_Group",
];

/** People for each query. With smaller queries, a large team keeps no tap waiting. */
const BATCH_SIZE = 100;

/** In milliseconds. */
const BETWEEN_LOOKS = 30_000;

const TEMPLATES = sql`SELECT template.id FROM ListTemplate template WHERE ${isOfType(raw("template"), null)}`;

/** The person who has to answer an item: whoever the item is assigned to, or else the list. */
const ASSIGNEE = `list.deadline, coalesce((SELECT assignment.assignedId FROM ItemAssignment assignment
  WHERE assignment.id = item.assignmentId AND assignment.active = 1), list.assignedId) AS assigneeId,`;

/** Counts the items that people still have to answer in the lists of this device and below them. People without any get 0. */
const assigned = (personIds: readonly string[], displayBeforeTimestamp: number | null): Sql => {
  const shown = sql`SELECT shown.id FROM ListInstance shown
    WHERE shown.listId IN (${TEMPLATES}) AND ${isListThere(raw("shown"), { displayBeforeTimestamp })}`;
  const lists = withListsBelow(shown, { onlyShown: true });
  const items = { text: itemFactsSql(lists.text, ASSIGNEE), values: lists.values };
  return sql`SELECT person.value AS id, coalesce(open.count, 0) AS assignedItems, open.dueTime
    FROM ${anyOf(personIds)} person
    LEFT JOIN (SELECT assigneeId, count(*) AS count, min(deadline) AS dueTime
      FROM (${items}) WHERE ${raw(OPEN_ITEMS.incomplete)} GROUP BY assigneeId) open ON open.assigneeId = person.value`;
};

async function fetchAssigned(
  ...given: Parameters<typeof assigned>
): Promise<Readonly<Record<string, AssignedItems>>> {
  const { text, values } = assigned(...given);
  const rows = await dbManager.runReadQuery<AssignedItems>(text, values);
  return Object.fromEntries(rows.map((row) => [toGlobalId("Person", row.id), row]));
}

function* countAssignedItems(): SagaGenerator<void> {
  const people = yield* call(() => dbManager.runReadQuery("SELECT id FROM Person WHERE active = 1"));
  const { shouldShowTasksListsEarly, displayBeforeTimestamp } = yield* select(selectDeviceListsSettings);
  const early = shouldShowTasksListsEarly ? displayBeforeTimestamp : null;
  for (let start = 0; start < people.length; start += BATCH_SIZE) {
    const ids = people.slice(start, start + BATCH_SIZE).map(({ id }) => String(id));
    yield* put(setAssignedItems(yield* call(fetchAssigned, ids, early)));
  }
}

/** Finds a list that has appeared or expired since. */
const changedWithTime = (since: number, now: number): Sql =>
  sql`SELECT 1 FROM ListInstance list WHERE list.listId IN (${TEMPLATES}) AND list.completionTime IS NULL
    AND (list.displayTime > ${since} AND list.displayTime <= ${now}
      OR list.expireTime > ${since} AND list.expireTime <= ${now}) LIMIT 1`;

/** Lists appear and expire without a change in any table. */
function* countInTime(): SagaGenerator<never> {
  for (let since = nowInSeconds(); ;) {
    yield* call(pauseOrReturn, BETWEEN_LOOKS);
    const now = nowInSeconds();
    const { text, values } = changedWithTime(since, now);
    const lists = yield* call(() => dbManager.runReadQuery(text, values));
    if (lists.length > 0) yield* countAssignedItems();
    since = now;
  }
}

/** Keeps the figures beside people's names up to date. After a failure the old ones stay. */
export function* statisticsTask(): SagaGenerator<void> {
  yield* fork(followTablesInTask, RELATED_TABLES, countAssignedItems);
  yield* fork(countInTime);
  yield* countAssignedItems();
}
