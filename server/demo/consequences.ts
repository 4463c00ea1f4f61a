/*
 * Writes the rows that hang on the items of the checklists: scores, flags with their conditions,
 * items shown after a "no", and assignments. Flags go first, once each, since many items share
 * them; then every item of every list is visited by its position. The rows refer to items, options
 * and people by derived ids, so list and position must mean the same item here as where the items
 * are written.
 */
import { idOf } from "../../app/core/uuid";
import {
  ItemAssignment,
  ItemFlag,
  ItemFlagConditionType,
  ItemScore,
  ItemTemplateConditionalDisplay,
  ItemTemplateFlagCondition,
  ItemTemplateFlagConditionHasItemFlag,
  ItemTemplateFlagConditionSet,
} from "../../app/database/entities";
import { enums } from "../../app/graphql/types/enums";
import { OPERATOR_TYPES_RAW } from "../../app/listEngine/operators";
import { checklists, type DemoFlag, type DemoItem, type ItemsOfList } from "./content/checklists";
import { companyId, flagConditionsIdOf, itemIdOf, optionIdOf, personIdOf, type Times } from "./location";
import type { Writer } from "./rows";

/**
 * The name alone decides. Flags of the same name are one flag, whatever their symbol or color.
 */
export const flagIdOf = ({ name }: DemoFlag) => idOf("flag", name);
export const assignmentIdOf = (itemId: string) => idOf("assignment", itemId);
export const { BAD } = enums.FlagConditionStatusEnum;

/**
 * An item has one flag at most: that of "no" goes before that of the range.
 */
const getFlag = ({ ifNo, ifOutOfRange }: DemoItem): DemoFlag | undefined => ifNo?.flag ?? ifOutOfRange;

/** Writes what follows from answers (scores, flags, other items) and who has to give them. */
export function writeConsequences(write: Writer, times: Times): void {
  // Takes the items of the checklists themselves. Those of lists nested in subList or ifNo are not
  // visited, so scores or flags on them would have no effect here.
  const items = checklists.flatMap((list) => list.items);
  const flags = items.flatMap((item) => getFlag(item) ?? []);
  // The map is keyed by id, so the many probed items with the same "Out of range" flag lead to a
  // single row.
  for (const [id, flag] of new Map(flags.map((flag) => [flagIdOf(flag), flag])))
    write(ItemFlag, { id, parentId: id, ...flag });
  for (const list of checklists)
    list.items.forEach((_, position) => writeOfItem(write, list, position, times));
}

function writeOfItem(write: Writer, list: ItemsOfList, position: number, times: Times): void {
  const item = list.items[position];
  const itemId = itemIdOf(list, position);
  // Keys of an object are strings. With options the key is a label and leads to the option's id;
  // otherwise it is a number, so { 1: 5 } gives resultDouble 1 the score 5.
  for (const [answer, score] of Object.entries(item?.scores ?? {}))
    write(ItemScore, {
      id: idOf("score", itemId, answer),
      itemTemplateId: itemId,
      ...(item?.options ? { resultId: optionIdOf(itemId, answer) } : { resultDouble: Number(answer) }),
      score,
      companyId,
      ...times,
    });
  const flag = item && getFlag(item);
  if (flag) {
    const itemTemplateFlagConditionSetId = flagConditionsIdOf(itemId);
    const conditionId = idOf("flag condition", itemId);
    write(ItemTemplateFlagConditionSet, {
      id: itemTemplateFlagConditionSetId,
      parentId: itemTemplateFlagConditionSetId,
      active: 1,
      companyId,
      ...times,
    });
    write(ItemTemplateFlagCondition, {
      id: conditionId,
      itemTemplateFlagConditionSetId,
      condition: ItemFlagConditionType[item?.ifNo ? "AnswerNo" : "OutsideRange1"],
      conditionStatus: BAD,
    });
    // Points to the flag's parentId, which is the same as its id in the rows written above.
    write(ItemTemplateFlagConditionHasItemFlag, {
      itemTemplateFlagConditionId: conditionId,
      itemFlagParentId: flagIdOf(flag),
    });
  }
  // The value "0" is how a "no" is answered. The question is looked up by its text in the same
  // list and the first match counts, so afterNoTo has to repeat that text exactly; without a match
  // the position would be -1.
  if (item?.afterNoTo)
    write(ItemTemplateConditionalDisplay, {
      id: idOf("shown after", itemId),
      operator: OPERATOR_TYPES_RAW.indexOf("EQUAL_TO"),
      value: "0",
      conditionalItemTemplateParentId: itemIdOf(
        list,
        list.items.findIndex(({ text }) => text === item.afterNoTo),
      ),
      displayItemTemplateParentId: itemId,
      ...times,
    });
  if (item?.assignedTo)
    write(ItemAssignment, {
      id: assignmentIdOf(itemId),
      itemTemplateId: itemId,
      assignedId: personIdOf(item.assignedTo),
      assignerId: personIdOf("Daniel Okafor"),
      assignedTime: times.createTime,
      persist: 1,
      ...times,
    });
}
