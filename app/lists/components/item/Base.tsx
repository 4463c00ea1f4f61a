import { memo, useState } from "react";
import { graphql, useFragment } from "react-relay";
import { checkHasPendingCorrectiveAction, getRules, isItemHidden } from "../../engine/items";
import type { OnItemValueChange } from "../../saving/types";
import { getLocalizedText } from "../texts";
import { CorrectiveAction } from "./CorrectiveAction";
import { ItemMenuContainer } from "./ItemMenuContainer";
import { ItemResult } from "./ItemResult";
import { itemResultFragment, type ItemResultKey, type ItemResultRecord } from "./itemResultRecord";

graphql`
  fragment Base_itemResult on ItemResult {
    id
    completionTimestamp
    updateTimestamp
    isDisplayed
    isMarkedNA
    isSwept
    resultText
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
      text
      localizedTexts(languageCodes: $languageCodes) {
        localizedText
      }
      isRequired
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
  readonly index: number;
  readonly isReadOnly: boolean;
  readonly listInstanceIsComplete: boolean;
  readonly pastDue: boolean;
  readonly onItemValueChange: OnItemValueChange;
  readonly goToListInstance: (listInstanceId: string) => void;
  readonly goToItemAudit?: (itemResultId: string) => void;
  readonly openNumberPad?: (itemResultId: string) => void;
  readonly getItemResults?: () => readonly ItemResultRecord[];
}

/** The row of an item that people answer. */
export const Base = memo(
  ({
    itemResult: key,
    isReadOnly,
    listInstanceIsComplete,
    onItemValueChange,
    goToListInstance,
    ...rest
  }: Props) => {
    const itemResult = useFragment(itemResultFragment, key);
    const [isMenuOpen, setMenuVisible] = useState(false);
    const { itemTemplate } = itemResult;
    if (isItemHidden(itemResult) || !itemTemplate) return null;
    return (
      <ItemResult
        {...rest}
        itemResult={itemResult}
        itemTemplate={itemTemplate}
        itemType={itemTemplate.type}
        promptText={getLocalizedText(itemTemplate.text, itemTemplate.localizedTexts)}
        isReadOnly={isReadOnly}
        hasPendingCorrectiveAction={checkHasPendingCorrectiveAction(itemResult)}
        onResultChanged={(changes, options) => onItemValueChange(itemResult, changes, options)}
        showItemMenu={() => setMenuVisible(true)}
        menu={
          !isReadOnly && (
            <ItemMenuContainer itemResult={itemResult} open={isMenuOpen} onSetMenuVisible={setMenuVisible} />
          )
        }
      >
        <CorrectiveAction
          itemResult={itemResult}
          rules={getRules(itemResult)}
          listInstanceIsComplete={listInstanceIsComplete}
          isReadOnly={isReadOnly}
          goToListInstance={goToListInstance}
        />
      </ItemResult>
    );
  },
);
