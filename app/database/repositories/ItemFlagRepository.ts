/*
 * Works out which flags a set of answers raises. `getFlagConditions` turns each value into
 * condition numbers, using the item's type and ranges. `getItemFlags` passes these to one query,
 * which follows them through the conditions set up for the item to the active flags. Nothing is
 * written.
 */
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
  // Any value other than 1 counts as a no.
  if (template.type === ItemType.YesNo) return [value === 1 ? is.AnswerYes : is.AnswerNo];
  if (template.type !== ItemType.Measurement) return [];
  const ranges = [
    { min: template.minVal, max: template.maxVal, inside: is.InsideRange1, outside: is.OutsideRange1 },
    { min: template.minVal2, max: template.maxVal2, inside: is.InsideRange2, outside: is.OutsideRange2 },
    { min: template.minVal3, max: template.maxVal3, inside: is.InsideRange3, outside: is.OutsideRange3 },
  ];
  // One bound is enough for a range to count; without both it is skipped. With a first range of 0
  // to 5, a second from 10 and no third, 7 gives `OutsideRange1` and `OutsideRange2`.
  return ranges
    .filter(({ min, max }) => min !== null || max !== null)
    .map(({ min, max, inside, outside }) => (checkValueIsInRange(value, min, max) ? inside : outside));
}

/** An answer and its item. */
export interface FlaggedAnswer {
  readonly itemResultId: string;
  readonly template: FlagTemplate;
  readonly value: number | null;
}

export class ItemFlagRepository extends BaseRepository<typeof ItemFlag> {
  /** The flags that answers raise. The flag that completes items by itself is left out. */
  getItemFlags(
    answers: readonly FlaggedAnswer[],
  ): Promise<(RaisedFlag & { readonly itemResultId: string; readonly parentId: string })[]> {
    // The query reads these triples by position, so their order must match its `->> 0`, `->> 1`
    // and `->> 2`. An answer without a value adds none, and one with several ranges adds several.
    const situations = answers.flatMap(({ itemResultId, template, value }) =>
      value === null
        ? []
        : getFlagConditions(template, value).map((condition) => [itemResultId, template.id, condition]),
    );
    if (situations.length === 0) return Promise.resolve([]);
    // Flags are joined by `parentId`, which picks the active version. A flag reached through two
    // conditions of an answer comes twice. If the item names an auto-complete condition that has
    // no row or no flag, the `<>` compares with null and none of the item's flags are returned.
    return this.read(
      `SELECT answer.value ->> 0 AS itemResultId, ItemFlag.id, ItemFlag.parentId, ItemFlag.symbol,
         ItemFlag.name, ItemFlag.textColor AS color, itfc.conditionStatus
       FROM json_each(?) answer
       INNER JOIN ItemTemplate it ON it.id = answer.value ->> 1
       INNER JOIN ItemTemplateFlagCondition itfc
         ON itfc.itemTemplateFlagConditionSetId = it.itemTemplateFlagConditionSetId
         AND itfc.condition = answer.value ->> 2
       INNER JOIN ItemTemplateFlagConditionSet itfcs ON itfcs.id = itfc.itemTemplateFlagConditionSetId
       INNER JOIN ItemTemplateFlagConditionHasItemFlag itfcf ON itfcf.itemTemplateFlagConditionId = itfc.id
       INNER JOIN ItemFlag ON ItemFlag.parentId = itfcf.itemFlagParentId AND ItemFlag.active = 1
       LEFT JOIN ItemTemplateAutoCompleteCondition itacc ON itacc.id = it.itemTemplateAutoCompleteConditionId
       WHERE it.itemTemplateAutoCompleteConditionId IS NULL OR itacc.itemFlagParentId <> ItemFlag.parentId`,
      [JSON.stringify(situations)],
    );
  }
}
