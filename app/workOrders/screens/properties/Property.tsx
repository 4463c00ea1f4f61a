/*
 * Draws a single item of a work order as a row. The property is first turned into the item result
 * that the shared item components take. Titles and texts are then drawn plainly, while other items
 * get the full control with menu, number pad and history. Whether a row can be changed depends
 * only on whether actions are given.
 */
import { memo } from "react";
import { useTranslationListener } from "../../../components";
import { SubtitleType, TextType } from "../../../items/components/item/DisplayOnlyTypes";
import { ItemResult } from "../../../items/components/item/ItemResult";
import type { CommitChange, OnItemValueChange } from "../../../items/saving/types";
import { checkIsReadOnlyType } from "../../../listEngine/items";
import { ITEM_TYPES } from "../../../listEngine/itemTypes";
import { toItemResult, type WorkOrderProperty } from "../../components/propertyItem";
import { PropertyMenu } from "./PropertyMenu";
import { RequiredInfoChip } from "./RequiredInfoChip";

/** The functions that change the items of an open work order. */
interface PropertyActions {
  readonly onItemValueChange: OnItemValueChange;
  readonly openNumberPad: (itemResultId: string) => void;
}

interface Props {
  readonly property: WorkOrderProperty;
  readonly index: number;
  /** Without them the item can only be read. */
  readonly actions?: PropertyActions;
  readonly goToItemAudit?: (itemResultId: string) => void;
}

/** One item of a work order. */
export const Property = memo(({ property, index, actions, goToItemAudit }: Props) => {
  // Memo skips a redraw while the props stay the same, and a change of language alters none of
  // them, so the row has to listen for it itself.
  useTranslationListener();
  const itemResult = toItemResult(property);
  const { itemTemplate } = itemResult;
  if (!itemTemplate) return null;
  if (checkIsReadOnlyType(itemResult)) {
    const Type = itemTemplate.type === ITEM_TYPES.SUBTITLE ? SubtitleType : TextType;
    return <Type text={itemTemplate.text ?? ""} />;
  }
  // The control and the menu share this function, so clearing an answer takes the same way as
  // entering one. Without actions it does nothing.
  const commit: CommitChange = (changes, options) => actions?.onItemValueChange(itemResult, changes, options);
  return (
    <ItemResult
      itemResult={itemResult}
      itemTemplate={itemTemplate}
      itemType={itemTemplate.type}
      index={index}
      isReadOnly={!actions}
      onResultChanged={commit}
      openNumberPad={actions?.openNumberPad}
      goToItemAudit={goToItemAudit}
      menu={actions && <PropertyMenu itemResultId={itemResult.id} commitItemChange={commit} />}
      informationChips={itemTemplate.isRequired && <RequiredInfoChip />}
    />
  );
});
