import {
  ItemType,
  ListTemplate,
  ListType,
  Rule,
  RuleAction,
  RuleHasEntity,
} from "../../app/database/entities";
import { toGlobalId } from "../../app/core/globalId";
import { enums } from "../../app/graphql/types/enums";
import { checklists, type DemoItem } from "./checklists";
import { companyId, contentGroupId, itemIdOf, templateIdOf, writeItems } from "./location";
import { idOf, type Writer } from "./rows";

const WATCHED = "Cooler and freezer temperatures";

/** What to do when a cooler is too warm. */
const rescue: { readonly title: string; readonly items: readonly DemoItem[] } = {
  title: "Food out of temperature",
  items: [
    { type: ItemType.YesNo, text: "Was the door left open?", required: true },
    { type: ItemType.Measurement, text: "Warmest food inside", required: true, max: 41 },
    {
      type: ItemType.Checkmark,
      text: "Food above 41 °F for more than four hours is thrown away",
      required: true,
    },
    { type: ItemType.Checkmark, text: "The rest is moved to another cooler", required: true },
    { type: ItemType.FreeResponse, text: "What was thrown away?", required: false },
  ],
};

/** A reading outside its range opens a list that has to be done before the reading counts. */
export function writeRules(write: Writer, now: number): void {
  const times = { createTime: now, updateTime: now };
  const ruleId = idOf("rule", WATCHED);
  write(ListTemplate, {
    id: templateIdOf(rescue),
    companyId,
    contentGroupId,
    title: rescue.title,
    listType: ListType.Task,
    shareAll: 1,
    hideComplete: 0,
    useForScoring: 0,
    ...times,
  });
  writeItems(write, rescue, times);
  write(Rule, { id: ruleId, name: "Coolers and freezers in range", active: 1, ...times });
  write(RuleAction, {
    id: idOf("rule action", WATCHED),
    ruleId,
    type: enums.RuleActionType.CREATE_CORRECTIVE_ACTION_LIST_INSTANCE,
    required: 1,
    variables: JSON.stringify({
      listTemplateId: toGlobalId("ListTemplate", templateIdOf(rescue)),
      repeatType: "NONE",
      ruleConditions: { range1: "OUTSIDE", range2: "NA", range3: "NA" },
    }),
    ...times,
  });
  const watched = checklists.find(({ title }) => title === WATCHED);
  watched?.items.forEach((_, position) => {
    const entityId = itemIdOf(watched, position);
    write(RuleHasEntity, {
      id: idOf("watched by a rule", entityId),
      ruleId,
      entityType: enums.RuleEntityTypeEnum.ITEM_TEMPLATE,
      entityId,
      active: 1,
      ...times,
    });
  });
}
