import type { Connection, RowOf } from "../../database";
import type { ItemResult } from "../../database/entities/itemResults";
import type { ItemTemplate } from "../../database/entities/itemTemplates";
import { ListType } from "../../database/entities/lists";
import { ERRORS } from "../constants";
import { raisedListsSql, ruleActionSql } from "../correctiveActions/raisedLists";
import type { RaisedListRow, RuleActionRow } from "../correctiveActions/types";
import { listsUpwards } from "../counts/listTree";
import { isGoneSql } from "../isGoneSql";
import { type TemplateOfList, templateOfListSql } from "../ListTemplate";
import { type FollowingRows, type ItemsToFollow, readDependentItems } from "./dependentItems";
import type { PersonName } from "./types";

/** The properties of work orders are stored like answers, in a table of their own. */
export type AnswerTable = "ItemResult" | "WorkOrderInstanceProperty";

/** An item as it stands before a change. */
export interface ItemState {
  readonly item: RowOf<typeof ItemResult> & { readonly listInstanceId: string };
  readonly itemTemplate: RowOf<typeof ItemTemplate>;
  /** The active rows of an answer with several values. */
  readonly values: readonly { readonly id: string; readonly resultId: string | null }[];
  readonly peripheralId: string | null;
  readonly peripheralType: number | null;
  readonly auditCount: number;
  /** The lists that rules have called for at this item, newest first, also those that are gone. */
  readonly correctiveActions: readonly RaisedListRow[];
  /** The corrective action among the item's rules; of several, the one that was changed last. */
  readonly ruleAction: RuleActionRow | null;
  readonly person: PersonName | null;
  readonly listTemplate: TemplateOfList | null;
  readonly listsToCount: readonly string[];
  /** Formulas and conditional items of the list. Empty where answers have no such consequences. */
  readonly dependent: ItemsToFollow;
}

const LISTS = {
  ItemResult: { table: "ListInstance", refusal: ERRORS.LIST_GONE },
  WorkOrderInstanceProperty: { table: "WorkOrderInstance", refusal: ERRORS.WORK_ORDER_GONE },
} as const;

const READ_PERSON = "SELECT id, firstName, lastName FROM Person WHERE id =";

/** The rows of each statement. */
interface Rows extends Partial<FollowingRows> {
  readonly item: ItemState["item"];
  readonly itemTemplate: ItemState["itemTemplate"];
  readonly values: ItemState["values"][number];
  readonly peripheral: { readonly peripheralId: string; readonly type: number | null };
  readonly audits: { readonly count: number };
  readonly correctiveActions: RaisedListRow;
  readonly ruleAction: RuleActionRow;
  readonly person: PersonName;
  readonly listTemplate: TemplateOfList;
  readonly listsToCount: { readonly id: string };
  readonly goneLists: { readonly id: string };
}

/** Reads all that a change needs at once. `person` is by default the one who gave the present answer. */
export async function readItemState(
  connection: Connection,
  table: AnswerTable,
  itemId: string,
  personId?: string | null,
  isFollowed = false,
): Promise<ItemState> {
  const found = await connection.readTogether<Rows>({
    item: [`SELECT * FROM ${table} WHERE id = ?`, [itemId]],
    itemTemplate: [
      `SELECT * FROM ItemTemplate WHERE id = (SELECT itemTemplateId FROM ${table} WHERE id = ?)`,
      [itemId],
    ],
    values: [
      "SELECT id, resultId FROM ItemResultValue WHERE itemResultId = ? AND active = 1 ORDER BY createTime, id",
      [itemId],
    ],
    peripheral: [
      `SELECT link.peripheralId, device.type FROM ItemResultHasPeripheral link
        LEFT JOIN Peripheral device ON device.id = link.peripheralId WHERE link.itemResultId = ? AND link.active = 1`,
      [itemId],
    ],
    audits: [
      `SELECT count(*) AS count FROM ${table} item JOIN ItemAudit audit
        ON audit.listInstanceId = item.listInstanceId AND audit.itemTemplateId = item.itemTemplateId WHERE item.id = ?`,
      [itemId],
    ],
    correctiveActions: [raisedListsSql("?"), [itemId]],
    ruleAction: [
      ruleActionSql(
        "action.id, action.required, action.variables",
        "(SELECT parentId FROM ItemTemplate WHERE id = (SELECT itemTemplateId FROM ItemResult WHERE id = ?))",
      ),
      [itemId],
    ],
    person:
      personId === undefined
        ? [`${READ_PERSON} (SELECT personId FROM ${table} WHERE id = ?)`, [itemId]]
        : [`${READ_PERSON} ?`, [personId]],
    listTemplate: [templateOfListSql("(SELECT listInstanceId FROM ItemResult WHERE id = ?)"), [itemId]],
    listsToCount: listsUpwards("SELECT listInstanceId AS id FROM ItemResult WHERE id = ?", [itemId]),
    goneLists: [
      `SELECT id FROM ${LISTS[table].table} list WHERE id = (SELECT listInstanceId FROM ${table} WHERE id = ?) AND ${isGoneSql("list")}`,
      [itemId],
    ],
    ...(isFollowed && readDependentItems(itemId)),
  });
  const [item] = found.item;
  const [itemTemplate] = found.itemTemplate;
  if (!item || found.goneLists.length > 0) throw new Error(LISTS[table].refusal);
  if (!item.listInstanceId || !itemTemplate) throw new Error("There is no such item on this device");
  const listTemplate = found.listTemplate[0] ?? null;
  // In logs, answers change no other items.
  const { conditions = [], items = [] } = listTemplate?.listType === ListType.Log ? {} : found;
  return {
    item,
    itemTemplate,
    values: found.values,
    peripheralId: found.peripheral[0]?.peripheralId ?? null,
    peripheralType: found.peripheral[0]?.type ?? null,
    auditCount: found.audits[0]?.count ?? 0,
    correctiveActions: found.correctiveActions,
    ruleAction: found.ruleAction[0] ?? null,
    person: found.person[0] ?? null,
    listTemplate,
    listsToCount: found.listsToCount.map(({ id }) => id),
    dependent: { conditions, items },
  };
}
