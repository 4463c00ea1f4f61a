import { groupBy } from "../../core/records/groupBy";
import type { Connection, RowOf, SqlStatement } from "../../database";
import { ItemType, type ItemTemplate } from "../../database/entities/itemTemplates";
import { parseVariables } from "../items/correctiveActionVariables";
import { findBest } from "./chooseAction";
import { handleCorrectiveAction, isResultWillTriggerCorrectiveAction } from "./handleCorrectiveAction";
import { raisedListsSql, ruleActionSql } from "./raisedLists";
import type { AnswerToCheck, RaisedListRow, RuleActionRow } from "./types";
import { restore } from "./withdraw";

/** Selects the shown items of a list that have a rule with a corrective action. */
const READ_ITEMS = `SELECT item.id AS itemResultId, item.resultDouble, item.completionTime, item.itemTemplateId,
    device.type AS measurementSource, action.id, action.required, action.variables
  FROM ItemResult item JOIN ItemTemplate template ON template.id = item.itemTemplateId
  JOIN RuleAction action ON action.id = (${ruleActionSql("template.parentId", "id")})
  LEFT JOIN ItemResultHasPeripheral measured ON measured.itemResultId = item.id AND measured.active = 1
  LEFT JOIN Peripheral device ON device.id = measured.peripheralId
  WHERE item.listInstanceId = ?1 AND item.active = 1 AND coalesce(item.isDisplayed, 1) <> 0
    AND template.type IN (${ItemType.YesNo}, ${ItemType.Measurement})`;

const READ_TEMPLATES =
  "SELECT * FROM ItemTemplate WHERE id IN (SELECT itemTemplateId FROM ItemResult WHERE listInstanceId = ?)";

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
 * In a submitted list nothing opens or goes any more. But an answer that was submitted keeps its corrective action, though
 * another device had withdrawn that after an answer which doesn't count now.
 */
export async function restoreSubmittedActions(connection: Connection, listInstanceId: string): Promise<void> {
  const changes: SqlStatement[] = [];
  for (const answer of await readWatchedAnswers(connection, listInstanceId)) {
    const own = answer.raised.filter(({ ruleActionId }) => ruleActionId === answer.ruleAction.id);
    const best = findBest(own);
    if (!best || own.some(({ isLinked }) => isLinked === 1)) continue;
    if (await isResultWillTriggerCorrectiveAction(answer, parseVariables(answer.ruleAction.variables)))
      changes.push(...(await restore(best, best.updateTime ?? 0)));
  }
  if (changes.length > 0) await connection.executeSql(changes);
}
