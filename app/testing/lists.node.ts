/*
 * Writes templates and rules straight into the tables, then makes lists from them and answers
 * their items through the list engine. Ids are made from names with `idOf`, so a later call finds
 * a row by the name that an earlier one used, and two items of the same name would share an id.
 * The order is template first, then `createList`, then `answer`, which needs a stored result row.
 */
import { toGlobalId } from "../core/globalId";
import { dbManager, type RowOf, type SqlRow } from "../database";
import { type entities, ItemType } from "../database/entities";
import type { ChangeContext, ItemResultChange } from "../listEngine/answers/types";
import { updateItemResults } from "../listEngine/answers/updateItemResults";
import { ListInstance } from "../listEngine/ListInstance";
import { OPERATOR_TYPES_RAW } from "../listEngine/operators";
import { context, forgetMarks, insert, query } from "./location.node";
import { idOf } from "./people";

// Makes lists in an open location. Their items are found by name.

export interface TestItem extends Partial<RowOf<(typeof entities)["ItemTemplate"]>> {
  readonly name: string;
  /** The item is only shown while these items have these answers. */
  readonly shownWhen?: readonly {
    readonly item: string;
    readonly operator?: (typeof OPERATOR_TYPES_RAW)[number];
    readonly value: string | null;
  }[];
  /** The score of each answer. */
  readonly scores?: Readonly<Record<number, number>>;
}

export const { Checkmark, YesNo, ShortEntry, Text, SubList, Measurement, MultipleChoice, Photo, Formula } =
  ItemType;

/** Adds a list template in the form in which the server sends it. */
export async function addTemplate(
  name: string,
  items: readonly TestItem[],
  more: Partial<RowOf<(typeof entities)["ListTemplate"]>> = {},
): Promise<string> {
  const id = idOf(name);
  await insert("ListTemplate", [
    { id, title: name, listType: "TASK", hideComplete: 0, useForScoring: 0, ...more },
  ]);
  // `scores` and `shownWhen` are taken out because they go into tables of their own below. The
  // other columns come last, so an item can replace a default, such as `required: 0` in place of
  // 1.
  await insert(
    "ItemTemplate",
    items.map(({ name: item, scores: _scores, shownWhen: _shown, ...columns }, sortOrder) => ({
      id: idOf(item),
      parentId: idOf(item),
      listId: id,
      text: item,
      required: 1,
      sortOrder,
      ...columns,
    })),
  );
  await insert(
    "AdHocItemTemplate",
    items.map((item, sortOrder) => ({
      itemTemplateId: idOf(item.name),
      listTemplateId: id,
      sortOrder,
      active: 1,
    })),
  );
  // Object keys are text, so the answer is turned back into a number: `{ 0: 0, 1: 5 }` gives two
  // rows, with 5 as the score of answer 1.
  await insert(
    "ItemScore",
    items.flatMap(({ name: item, scores = {} }) =>
      Object.entries(scores).map(([answer, score]) => ({
        itemTemplateId: idOf(item),
        resultDouble: Number(answer),
        score,
      })),
    ),
  );
  // The position in the id keeps several conditions of one item apart. The operator is stored as
  // its index in `OPERATOR_TYPES_RAW`, so the order of that array matters. Conditions name parent
  // ids, which equal the item ids here.
  await insert(
    "ItemTemplateConditionalDisplay",
    items.flatMap(({ name: item, shownWhen = [] }) =>
      shownWhen.map(({ item: trigger, operator = "EQUAL_TO", value }, at) => ({
        id: idOf(`${at}${item}`),
        displayItemTemplateParentId: idOf(item),
        conditionalItemTemplateParentId: idOf(trigger),
        operator: OPERATOR_TYPES_RAW.indexOf(operator),
        value,
      })),
    ),
  );
  // Rows of the template shall not count as unsent when a test looks at the marks later. `addRule`
  // doesn't do this.
  await forgetMarks();
  return id;
}

/** Has answers to these items call for a corrective action. `variables` may be text that can't be read. */
export async function addRule(
  name: string,
  items: readonly string[],
  variables: object | string,
  required = 0,
): Promise<void> {
  // The rule and its one action share an id value, each in its own table.
  const [id, ruleId] = [idOf(name), idOf(name)];
  const text = typeof variables === "string" ? variables : JSON.stringify(variables);
  await insert("Rule", [{ id: ruleId, name, active: 1 }]);
  await insert("RuleAction", [{ id, ruleId, type: 0, required, variables: text }]);
  await insert(
    "RuleHasEntity",
    items.map((item) => ({
      id: idOf(`r${item}`),
      ruleId,
      entityType: 0,
      entityId: idOf(item),
      active: 1,
    })),
  );
}

export async function createList(listTemplateId: string, more: object = {}): Promise<string> {
  // The list gets its id before it is written; the batch then stores it together with its
  // children.
  const batch = await ListInstance.createWithChildren({ listTemplateId, ...more });
  await dbManager.runWriteQuery(batch);
  return batch.id;
}

/** The latest row for the item of that name. */
export async function itemNamed(name: string): Promise<SqlRow> {
  // Several lists can come from one template and then have rows for the same item. The highest
  // `rowid` wins, so `answer` changes the row that was added last.
  const [item] = await query(
    "SELECT * FROM ItemResult WHERE itemTemplateId = ? ORDER BY rowid DESC LIMIT 1",
    idOf(name),
  );
  if (!item) throw new Error(`No item ${name}`);
  return item;
}

export async function answer(
  name: string,
  change: Omit<ItemResultChange, "itemResultId">,
  by: ChangeContext = context,
) {
  const { id } = await itemNamed(name);
  // The table holds plain ids, while the engine's changes take global ones.
  const itemResultId = toGlobalId("ItemResult", String(id));
  return updateItemResults({ itemResults: [{ itemResultId, ...change }] }, by, dbManager.connections.write);
}

export async function list(id: string): Promise<SqlRow> {
  const [row] = await query("SELECT * FROM ListInstance WHERE id = ?", id);
  if (!row) throw new Error(`No list ${id}`);
  return row;
}
