import { checkValueIsInRange } from "../../core/numbers/range";
import { ItemFlagConditionType, ItemType, type ItemFlag, type ItemTemplate } from "../entities";
import type { RowOf } from "../entities/declare";
import { BaseRepository } from "./BaseRepository";

type Bounds = `${"min" | "max"}Val${"" | "2" | "3"}`;
export type FlagTemplate = Pick<
  RowOf<typeof ItemTemplate>,
  "id" | "type" | "itemTemplateAutoCompleteConditionId" | Bounds
>;

export interface RaisedFlag {
  readonly id: string;
  readonly symbol: string | null;
  readonly name: string | null;
  readonly conditionStatus: number | null;
  readonly color: string | null;
}

/** The situations that apply to an answer, of those that can raise a flag. */
export function getFlagConditions(template: FlagTemplate, value: number): readonly number[] {
  const is = ItemFlagConditionType;
  if (template.type === ItemType.YesNo) return [value === 1 ? is.AnswerYes : is.AnswerNo];
  if (template.type !== ItemType.Measurement) return [];
  const ranges = [
    { min: template.minVal, max: template.maxVal, inside: is.InsideRange1, outside: is.OutsideRange1 },
    { min: template.minVal2, max: template.maxVal2, inside: is.InsideRange2, outside: is.OutsideRange2 },
    { min: template.minVal3, max: template.maxVal3, inside: is.InsideRange3, outside: is.OutsideRange3 },
  ];
  return ranges
    .filter(({ min, max }) => min !== null || max !== null)
    .map(({ min, max, inside, outside }) => (checkValueIsInRange(value, min, max) ? inside : outside));
}

export class ItemFlagRepository extends BaseRepository<typeof ItemFlag> {
  /** The flags that an answer raises. The flag that completes items by itself is left out. */
  async getItemFlags(template: FlagTemplate, value: number): Promise<RaisedFlag[]> {
    const conditions = getFlagConditions(template, value);
    if (conditions.length === 0) return [];
    return this.read<RaisedFlag>(
      `SELECT ItemFlag.id, ItemFlag.symbol, ItemFlag.name, itfc.conditionStatus, ItemFlag.textColor AS color
       FROM ItemTemplate it
       INNER JOIN ItemTemplateFlagCondition itfc
         ON itfc.itemTemplateFlagConditionSetId = it.itemTemplateFlagConditionSetId
       INNER JOIN ItemTemplateFlagConditionSet itfcs ON itfcs.id = itfc.itemTemplateFlagConditionSetId
       INNER JOIN ItemTemplateFlagConditionHasItemFlag itfcf ON itfcf.itemTemplateFlagConditionId = itfc.id
       INNER JOIN ItemFlag ON ItemFlag.parentId = itfcf.itemFlagParentId AND ItemFlag.active = 1
       LEFT JOIN ItemTemplateAutoCompleteCondition itacc ON itacc.id = it.itemTemplateAutoCompleteConditionId
       WHERE it.id = ? AND itfc.condition IN (SELECT value FROM json_each(?))
         AND (it.itemTemplateAutoCompleteConditionId IS NULL OR itacc.itemFlagParentId <> ItemFlag.parentId)`,
      [template.id, JSON.stringify(conditions)],
    );
  }
}
