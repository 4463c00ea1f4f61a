import type { Batch, Connection, RowOf } from "../../../database";
import type { ActiveResultFlag } from "../../../database/repositories/ItemResultHasItemFlagRepository";
import type { ItemResult as ItemResultTable } from "../../../database/entities/itemResults";
import { ItemType } from "../../../database/entities/itemTemplates";
import { type CountsByList, saveAndCount } from "../counts/recount";
import { byPlaceholder, formulaResult, type FormulaRow } from "../formulas/formula";
import { ItemResult } from "../ItemResult";
import { hasAnswer } from "./answer";
import { checkMeetsDisplayCondition, OPERATOR_TYPES_RAW } from "./displayCondition";
import { readItemState } from "./itemState";
import type { ChangedItem } from "./payload";
import { readPhotos } from "./photos";
import type { ItemResultQueryData } from "./types";

// Items that follow from other answers of their list: those shown only under a condition, and formulas.

interface Condition {
  readonly id: string;
  readonly isDisplayed: number | null;
  readonly operator: number | null;
  readonly value: string | null;
  /** The item that it depends on; null when the list has no such item. */
  readonly triggerId: string | null;
  readonly resultDouble: number | null;
}

const READ_CONDITIONS = `SELECT item.id, item.isDisplayed, display.operator, display.value, trigger.id AS triggerId,
    trigger.resultDouble
  FROM ItemResult item JOIN ItemTemplate template ON template.id = item.itemTemplateId
  JOIN ItemTemplateConditionalDisplay display
    ON display.displayItemTemplateParentId = template.parentId AND display.active = 1
  LEFT JOIN ItemResult trigger ON trigger.id = (SELECT asked.id FROM ItemResult asked
    JOIN ItemTemplate question ON question.id = asked.itemTemplateId
    WHERE asked.listInstanceId = item.listInstanceId AND asked.active = 1
      AND question.parentId = display.conditionalItemTemplateParentId LIMIT 1)
  WHERE item.listInstanceId = ?1 AND item.active = 1`;

/** All items, where one of them is a formula; else none. */
const READ_FORMULAS = `WITH items AS MATERIALIZED (
    SELECT item.id, item.resultDouble, item.isDisplayed, item.sortOrder, template.id AS itemTemplateId,
      template.parentId AS itemTemplateParentId, template.type AS itemTemplateType, template.resultFormula,
      template.formulaOutputFormat
    FROM ItemResult item JOIN ItemTemplate template ON template.id = item.itemTemplateId
    WHERE item.listInstanceId = ?1 AND item.active = 1)
  SELECT * FROM items WHERE EXISTS (SELECT 1 FROM items WHERE itemTemplateType = ${ItemType.Formula}) ORDER BY sortOrder`;

interface ListItem extends FormulaRow {
  readonly id: string;
  readonly itemTemplateId: string;
}

/** By item, whether it is shown from now on. An item with several conditions is shown when all of them are met. */
function findConditionalItems(conditions: readonly Condition[]): ReadonlyMap<string, boolean> {
  const shown = new Map<string, boolean>();
  for (const { id, triggerId, resultDouble, operator, value } of conditions) {
    const trigger = triggerId === null ? null : { resultDouble };
    const isMet = checkMeetsDisplayCondition(trigger, OPERATOR_TYPES_RAW[operator ?? -1], value);
    shown.set(id, isMet && shown.get(id) !== false);
  }
  for (const { id, isDisplayed } of conditions) if (shown.get(id) === (isDisplayed !== 0)) shown.delete(id);
  return shown;
}

type Changes = Partial<RowOf<typeof ItemResultTable>>;

const updateAll = (changes: ReadonlyMap<string, Changes>): Batch =>
  [...changes].flatMap(([id, columns]) => ItemResult.update({ id, changes: columns }));

const READ_FLAGS = `SELECT raised.id, raised.conditionStatus, flag.id AS flagId, flag.symbol, flag.name,
    flag.textColor AS color
  FROM ItemResultHasItemFlag raised JOIN ItemFlag flag ON flag.id = raised.itemFlagId
  WHERE raised.itemResultId = ? AND raised.active = 1`;

async function readFlags(connection: Connection, itemResultId: string): Promise<readonly ActiveResultFlag[]> {
  const rows = await connection.executeSql([[READ_FLAGS, [itemResultId]]]);
  return rows.map(({ id, conditionStatus, flagId, ...flag }) => ({
    id,
    conditionStatus,
    itemFlag: { id: flagId, conditionStatus, ...flag },
  })) as unknown as readonly ActiveResultFlag[];
}

/** The item as it stands now: screens take over all that they are told of it. */
async function readShownItem(connection: Connection, id: string): Promise<ChangedItem> {
  const { item, values, itemTemplate, auditCount, correctiveActions, person } = await readItemState(
    connection,
    "ItemResult",
    id,
  );
  const resultIds = values.flatMap(({ resultId }) => resultId ?? []);
  const answer = { ...item, resultIds, isMarkedNA: item.isMarkedNA === 1 };
  return {
    id,
    listInstanceId: item.listInstanceId,
    updateTime: item.updateTime ?? 0,
    isDisplayed: item.isDisplayed,
    completionTime: item.completionTime,
    systemRecorded: Boolean(item.systemRecorded),
    resultDouble: item.resultDouble,
    resultText: item.resultText,
    isMarkedNA:
      item.isMarkedNA === null ? item.completionTime !== null && !hasAnswer(answer) : answer.isMarkedNA,
    resultIdFromGlobal: item.resultId,
    resultIdsFromGlobal: resultIds.length > 0 ? resultIds : null,
    resultCompanyFiles: itemTemplate.type === ItemType.Photo ? await readPhotos(connection, resultIds) : [],
    itemResultHasItemFlags: itemTemplate.itemTemplateFlagConditionSetId
      ? await readFlags(connection, id)
      : [],
    person,
    itemTemplate,
    auditCount,
    correctiveActionList: correctiveActions[0] ?? null,
  };
}

export interface DependentItems {
  readonly items: readonly ChangedItem[];
  readonly counts: CountsByList;
}

/** Brings them in line with the answers of the list, and the counts with them, as one transaction. */
export async function updateDependentItems(
  {
    listInstanceId,
    listsToCount,
    personIdOnItemInteractionFromGlobal: personId,
    updateTime: time,
  }: ItemResultQueryData,
  connection: Connection,
): Promise<DependentItems> {
  const [conditions, items] = await connection.executeSql(
    [
      [READ_CONDITIONS, [listInstanceId]],
      [READ_FORMULAS, [listInstanceId]],
    ],
    { verbose: true },
  );
  const shown = findConditionalItems((conditions?.rows ?? []) as unknown as readonly Condition[]);
  const rows = ((items?.rows ?? []) as unknown as readonly ListItem[]).map((row) => {
    const isShown = shown.get(row.id);
    return isShown === undefined ? row : { ...row, isDisplayed: Number(isShown) };
  });
  const formulas = rows.filter(({ itemTemplateType }) => itemTemplateType === ItemType.Formula);
  if (shown.size === 0 && formulas.length === 0) return { items: [], counts: {} };

  const named = byPlaceholder(rows);
  const results = new Map(formulas.map((row) => [row.id, formulaResult(row, named, time)]));
  const display = new Map([...shown].map(([id, is]) => [id, { isDisplayed: Number(is), updateTime: time }]));
  const statements = [...updateAll(display), ...updateAll(results)];
  const counts = await saveAndCount(connection, statements, listsToCount, { personId, time });

  const changed: ChangedItem[] = [];
  for (const id of shown.keys()) if (!results.has(id)) changed.push(await readShownItem(connection, id));
  for (const { id, isDisplayed, itemTemplateId } of formulas)
    changed.push({
      ...results.get(id),
      id,
      listInstanceId,
      isDisplayed,
      updateTime: time,
      systemRecorded: true,
      itemTemplate: { id: itemTemplateId, type: ItemType.Formula, itemTemplateFlagConditionSetId: null },
    });
  return { items: changed, counts };
}
