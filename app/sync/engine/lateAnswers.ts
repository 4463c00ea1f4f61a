/*
 * Turns the server's refusals of late answers into messages that say whose answers to which list
 * came too late, and why. The refused records go into one SQL query as JSON, which finds their
 * lists in the device's database and counts them by list, reason and person. Each resulting row
 * becomes one sentence and one toast.
 */
import { ANSWER_TO_DELETED, ANSWER_TOO_LATE } from "../../core/constants";
import { dispatchAction } from "../../core/store/bridge";
import { addToast } from "../../core/toaster";
import { t } from "../../core/translator";
import type { Connection, SqlRow } from "../../database";
import type { RefusedRecord } from "../../http/syncHttpClient";

/**
 * Both halves of the union read the same JSON, hence the numbered parameter `?1`. The inner joins
 * drop a record whose item or list the device doesn't have, so nothing is told of it.
 */
const answersIn = (items: string, lists: string, isOfWorkOrder: 0 | 1) =>
  `SELECT list.id, list.instanceTitle, list.listId, ${isOfWorkOrder} AS isOfWorkOrder, late.value
    FROM json_each(?1) late JOIN ${items} item ON item.id = late.value ->> 'itemId'
    JOIN ${lists} list ON list.id = item.listInstanceId`;

/**
 * Three refused answers of one person and one of another, in the same list and for the same
 * reason, give two rows, with counts 3 and 1. An empty instance title gives way to the template's.
 * The outer joins keep a row whose template or person is missing; its title or name is then empty.
 */
const COUNT_BY_LIST = `SELECT late.id AS listInstanceId, late.value ->> 'reason' AS reason,
    late.value ->> 'personId' AS personId, count(*) AS count,
    coalesce(nullif(late.instanceTitle, ''), template.title, '') AS title,
    late.isOfWorkOrder,
    trim(coalesce(person.firstName, '') || ' ' || coalesce(person.lastName, '')) AS name
  FROM (${answersIn("ItemResult", "ListInstance", 0)}
    UNION ALL ${answersIn("WorkOrderInstanceProperty", "WorkOrderInstance", 1)}) late
  LEFT JOIN ListTemplate template ON template.id = late.listId
  LEFT JOIN Person person ON person.id = late.value ->> 'personId'
  GROUP BY late.id, reason, personId`;

/**
 * Expects one of the two reasons that `tellOfLateAnswers` lets through: whatever isn't
 * ANSWER_TO_DELETED is worded as too late.
 */
function explain({ reason, isOfWorkOrder, count, title }: SqlRow): string {
  const counted = { count: Number(count), title: String(title) };
  if (reason === ANSWER_TO_DELETED)
    return isOfWorkOrder
      ? t(
          {
            one: 'An answer to "%{title}" came after the work order had been deleted. It does not count.',
            other:
              '%{count} answers to "%{title}" came after the work order had been deleted. They do not count.',
          },
          counted,
        )
      : t(
          {
            one: 'An answer to "%{title}" came after the list had been deleted or replaced by another one. It does not count.',
            other:
              '%{count} answers to "%{title}" came after the list had been deleted or replaced by another one. They do not count.',
          },
          counted,
        );
  return isOfWorkOrder
    ? t(
        {
          one: 'An answer to "%{title}" came after the work order had been closed. It is kept in the history of its item.',
          other:
            '%{count} answers to "%{title}" came after the work order had been closed. They are kept in the history of their items.',
        },
        counted,
      )
    : t(
        {
          one: 'An answer to "%{title}" came after the list had been submitted. It is kept in the history of its item.',
          other:
            '%{count} answers to "%{title}" came after the list had been submitted. They are kept in the history of their items.',
        },
        counted,
      );
}

/**
 * Tells people that their answers came after the list was submitted or deleted, or the work order closed. The message
 * stays until somebody closes it, since those people may be signed out.
 */
export const tellOfLateAnswers = async (
  connection: Connection,
  refused: readonly RefusedRecord[],
): Promise<void> => {
  const late = refused.filter(({ reason }) => reason === ANSWER_TOO_LATE || reason === ANSWER_TO_DELETED);
  if (late.length === 0) return;
  for (const row of await connection.runQuery(COUNT_BY_LIST, [JSON.stringify(late)])) {
    const text = explain(row);
    // Made of the same three values as the query's groups, so that messages about different people
    // or reasons don't share an id.
    const toastId = `${String(row.reason)}:${String(row.listInstanceId)}:${String(row.personId)}`;
    await dispatchAction(addToast({ toastId, content: row.name ? `${String(row.name)}: ${text}` : text }));
  }
};
