import { groupBy } from "../../core/records/groupBy";
import type { Connection, RowOf, SqlStatement } from "../../database";
import { PeripheralType } from "../../database/entities/devices";
import { ItemType, type ItemTemplate } from "../../database/entities/itemTemplates";
import { parseVariables } from "../items/correctiveActionVariables";
import { findBest } from "./chooseAction";
import { handleCorrectiveAction, isResultWillTriggerCorrectiveAction } from "./handleCorrectiveAction";
import { isOpen, raisedListsSql, ruleActionSql } from "./raisedLists";
import type { AnswerToCheck, RaisedListRow, RuleActionRow } from "./types";
import { restore, withdraw } from "./withdraw";

/**
 * Selects the shown items of a list with the corrective action of their rule, if it applied before their answer. A value
 * that nobody has measured, such as that of an earlier list, calls for none. In a submitted list, rules and items that
 * the office has changed since decide on nothing.
 */
const READ_ITEMS = `SELECT item.id AS itemResultId, item.completionTime, item.itemTemplateId,
    CASE WHEN coalesce(item.systemRecorded, 0) = 0 THEN item.resultDouble END AS resultDouble,
    device.type AS measurementSource, action.id, action.required, action.variables
  FROM ItemResult item JOIN ListInstance list ON list.id = item.listInstanceId
  JOIN ItemTemplate template ON template.id = item.itemTemplateId
  JOIN RuleAction action ON action.id = (${ruleActionSql("action.id", "template.parentId")})
  LEFT JOIN ItemResultHasPeripheral measured ON measured.itemResultId = item.id AND measured.active = 1
  LEFT JOIN Peripheral device ON device.id = measured.peripheralId
  WHERE item.listInstanceId = ?1 AND item.active = 1 AND coalesce(item.isDisplayed, 1) <> 0
    AND template.type IN (${ItemType.YesNo}, ${ItemType.Measurement})
    AND coalesce(action.createTime <= item.completionTime, 1)
    AND coalesce(action.updateTime <= list.completionTime, 1) AND coalesce(template.updateTime <= list.completionTime, 1)
    AND NOT EXISTS (SELECT 1 FROM RuleHasEntity applied WHERE applied.ruleId = action.ruleId
      AND applied.entityId = template.parentId AND applied.createTime > item.completionTime)`;

const READ_TEMPLATES = `SELECT * FROM ItemTemplate WHERE type IN (${ItemType.YesNo}, ${ItemType.Measurement})
  AND id IN (SELECT itemTemplateId FROM ItemResult WHERE listInstanceId = ?)`;

type WatchedItem = RuleActionRow &
  Pick<AnswerToCheck, "itemResultId" | "resultDouble" | "measurementSource"> & {
    readonly completionTime: number | null;
    readonly itemTemplateId: string;
  };

interface WatchedAnswer extends AnswerToCheck {
  readonly ruleAction: RuleActionRow;
  readonly completionTime: number | null;
}

async function readWatchedAnswers(
  connection: Connection,
  listInstanceId: string,
): Promise<readonly WatchedAnswer[]> {
  const { items, templates, raised } = await connection.readTogether<{
    items: WatchedItem;
    templates: RowOf<typeof ItemTemplate>;
    raised: RaisedListRow;
  }>({
    items: [READ_ITEMS, [listInstanceId]],
    templates: [READ_TEMPLATES, [listInstanceId]],
    raised: [raisedListsSql("SELECT id FROM ItemResult WHERE listInstanceId = ?"), [listInstanceId]],
  });
  const templateOf = new Map(templates.map((template) => [template.id, template]));
  const raisedBy = groupBy(raised, ({ itemResultId }) => itemResultId);
  return items.flatMap(({ itemTemplateId, id, required, variables, ...item }) => {
    const itemTemplate = templateOf.get(itemTemplateId);
    if (!itemTemplate) return [];
    const ruleAction = { id, required, variables };
    return {
      ...item,
      listInstanceId,
      itemTemplate,
      ruleAction,
      raised: raisedBy.get(item.itemResultId) ?? [],
    };
  });
}

/**
 * Brings the corrective actions of a list in line with answers that other devices have given. `time` is that of the latest
 * answer.
 */
export async function followCorrectiveActions(
  connection: Connection,
  listInstanceId: string,
  time: number,
): Promise<void> {
  const changes: SqlStatement[] = [];
  for (const answer of await readWatchedAnswers(connection, listInstanceId)) {
    const origin = { time, personId: null, receivedTime: answer.completionTime ?? time };
    changes.push(...(await handleCorrectiveAction(answer, origin)).statements);
  }
  if (changes.length > 0) await connection.executeSql(changes);
}

/**
 * In a submitted list no corrective action opens any more. But those stay that belong to the submitted answers, and no
 * others: another device may have withdrawn or opened one after an answer that doesn't count now.
 */
export async function settleSubmittedActions(connection: Connection, listInstanceId: string): Promise<void> {
  const changes: SqlStatement[] = [];
  for (const answer of await readWatchedAnswers(connection, listInstanceId)) {
    const own = answer.raised.filter(({ ruleActionId }) => ruleActionId === answer.ruleAction.id);
    const variables = parseVariables(answer.ruleAction.variables);
    if (await isResultWillTriggerCorrectiveAction(answer, variables, answer.completionTime)) {
      const best = own.some(({ isLinked }) => isLinked === 1) ? undefined : findBest(own);
      if (best) changes.push(...(await restore(best, best.updateTime ?? 0)));
    } else if (answer.measurementSource !== PeripheralType.Sensor) {
      const needless = own.filter((list) => isOpen(list) && list.isBegun === 0);
      for (const list of needless) changes.push(...(await withdraw(list, list.updateTime ?? 0)));
    }
  }
  if (changes.length > 0) await connection.executeSql(changes);
}
