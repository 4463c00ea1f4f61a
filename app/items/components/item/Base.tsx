/*
 * Connects one item of a list to its row. The fragment key is read into an item result, which then
 * feeds the row, its menu and the corrective action below the answer. Changes travel the other
 * way: the control and the menu both report to onItemValueChange, with this item result already
 * filled in as its first argument. The only state kept here is whether the menu is open; it is set
 * by the row through showItemMenu and by the menu itself.
 */
import { memo, useEffect, useState } from "react";
import { graphql, useFragment } from "react-relay";
import { useTranslationListener } from "../../../components";
import { FlowMetrics } from "../../../core/logging";
import { checkHasPendingCorrectiveAction, getRules, isItemHidden } from "../../../listEngine/items";
import { ITEM_TYPE_ACTION_RESPONSE } from "../../../listEngine/logEvents";
import type { OnItemValueChange } from "../../saving/types";
import { ItemMenuContainer } from "../itemMenu/ItemMenuContainer";
import { itemResultFragment, type ItemResultKey, type ItemResultRecord } from "../records/itemResultRecord";
import type { ListInstanceRecord } from "../records/listInstanceRecord";
import { CorrectiveAction } from "./CorrectiveAction";
import { ItemResult } from "./ItemResult";
import { useRenderWatch } from "./useRenderWatch";

// The conditionalItems carry their own completion and display state, so that the items depending
// on this one can be judged from its record alone.
graphql`
  fragment Base_itemResult on ItemResult {
    id
    completionTimestamp
    updateTimestamp
    isDisplayed
    person {
      id
    }
    # Whoever changes the answer of an item that others depend on is asked first.
    conditionalItems {
      id
      completionTimestamp
      isDisplayed
      systemRecorded
      itemTemplate {
        id
        type
      }
    }
    correctiveActions {
      id
      completionTimestamp
      incompleteCount
      lateCount
      onTimeCount
    }
    itemTemplate {
      id
      type
      rules {
        actions {
          id
          type
          isRequired
          variables
        }
      }
    }
  }
`;

interface Props {
  readonly itemResult: ItemResultKey;
  readonly listInstance: ListInstanceRecord;
  readonly index: number;
  /** The list can only be read. */
  readonly isReadOnly: boolean;
  readonly pastDue: boolean;
  readonly onItemValueChange: OnItemValueChange;
  readonly goToListInstance: (listInstanceId: string) => void;
  readonly goToItemAudit?: (itemResultId: string) => void;
  readonly openNumberPad?: (itemResultId: string) => void;
  /**
   * As a function it can stay the same while the results behind it change, so memo can still skip
   * this row when another item is answered.
   */
  readonly getItemResults: () => readonly ItemResultRecord[];
}

/** The row of an item that people answer. The functions given to it must stay the same, or every tap draws all rows. */
export const Base = memo(({ itemResult: key, onItemValueChange, goToListInstance, ...rest }: Props) => {
  // The hooks stand above the early return below, because an item can become hidden or visible
  // between two renders and React needs the same hooks in the same order each time.
  const itemResult = useFragment(itemResultFragment, key);
  const [isMenuOpen, setMenuVisible] = useState(false);
  const { itemTemplate } = itemResult;
  useRenderWatch("Base");
  useTranslationListener();
  // Runs after the first drawing and again whenever the fragment data changes, so the measurement
  // for this id ends when the new answer has been drawn, not when it was tapped. It also runs for
  // an item that has just become hidden, since it comes before the return.
  useEffect(() => FlowMetrics.end(ITEM_TYPE_ACTION_RESPONSE, { itemResultId: itemResult.id }), [itemResult]);
  if (isItemHidden(itemResult) || !itemTemplate) return null;
  // Read out of rest without being removed from it: ItemResult still gets listInstance, isReadOnly
  // and getItemResults through the spread.
  const { listInstance, isReadOnly, getItemResults, openNumberPad } = rest;
  // Without a sub list onSublistPressed is undefined, so the control can tell that there is
  // nowhere to go.
  const subListId = itemResult.subList?.id;
  return (
    <ItemResult
      {...rest}
      itemResult={itemResult}
      itemTemplate={itemTemplate}
      itemType={itemTemplate.type}
      hasPendingCorrectiveAction={checkHasPendingCorrectiveAction(itemResult)}
      onResultChanged={(changes, options) => onItemValueChange(itemResult, changes, options)}
      onSublistPressed={subListId ? () => goToListInstance(subListId) : undefined}
      showItemMenu={() => setMenuVisible(true)}
      menu={
        !isReadOnly && (
          <ItemMenuContainer
            itemResult={itemResult}
            listInstance={listInstance}
            getItemResults={getItemResults}
            commit={(changes, options) => onItemValueChange(itemResult, changes, options)}
            openNumberPad={openNumberPad}
            open={isMenuOpen}
            onSetMenuVisible={setMenuVisible}
          />
        )
      }
    >
      <CorrectiveAction
        itemResult={itemResult}
        listInstance={listInstance}
        rules={getRules(itemResult)}
        isReadOnly={isReadOnly}
        goToListInstance={goToListInstance}
      />
    </ItemResult>
  );
});
