import { useEffect, useReducer, useState } from "react";
import { useDispatch, useSelector } from "react-redux";
import type { PopupProps } from "../../../components";
import { logLists } from "../../../core/logging";
import { isItemHidden } from "../../../listEngine/items";
import { MISSING_MODAL_ITEM_FAILED } from "../../../listEngine/logEvents";
import { getMeasurementItemSlidingWindow, MEASUREMENT_CONTROL } from "../../../listEngine/measurement";
import { selectIsDeviceAdmin } from "../../../state/auth/personAuth";
import { useGoToListInstance } from "../../navigation/openList";
import type { AnsweredList } from "../../saving/useLeaveWhenDone";
import { selectSelectedResultId, updateSelectedResultId } from "../../state/lists";
import { NumberPadContainer } from "./NumberPadContainer";
import type { NumberPadItem } from "./numberPadItem";

type Items = readonly (NumberPadItem | null | undefined)[];

interface Props extends PopupProps, Partial<AnsweredList> {
  /** The items through which the pad leads. A function is called whenever they are needed. */
  readonly itemResults?: Items | (() => Items);
  readonly listInstanceId: string;
  /** The pad was opened by its own button, so the person doesn't want a probe for the next items either. */
  readonly numberPadModalOpenedFromButton?: boolean;
  /** By default it leads to the list as elsewhere in the lists. */
  readonly goToListInstance?: AnsweredList["goToListInstance"];
}

const NO_ITEMS: Items = [];

/** The number pad for the item that is selected in the store, and for those after it. */
export const NumberPadWrapper = ({
  itemResults = NO_ITEMS,
  listInstanceId,
  numberPadModalOpenedFromButton = false,
  goToListInstance,
  online,
  open,
  cancel,
  complete,
}: Props) => {
  const dispatch = useDispatch();
  const isDeviceAdmin = useSelector(selectIsDeviceAdmin);
  const goToList = useGoToListInstance();
  const [, lookAgain] = useReducer((count: number) => count + 1, 0);
  const getItems = () =>
    (typeof itemResults === "function" ? itemResults() : itemResults).filter((item) => item != null);
  const [atFirst] = useState(
    () => new Set(getItems().flatMap((item) => (isItemHidden(item) ? [] : [item.id]))),
  );
  /** What an answer brings up comes after the items that were there when the pad was opened. */
  const getWindow = (currentMeasurementItemId: string | null) =>
    getMeasurementItemSlidingWindow({
      itemResults: getItems().toSorted((a, b) => Number(atFirst.has(b.id)) - Number(atFirst.has(a.id))),
      currentMeasurementItemId,
      ignoredItems: [],
      type: MEASUREMENT_CONTROL.MANUAL,
      isDeviceAdmin,
    });
  const selectedResultId = useSelector(selectSelectedResultId);
  // The pad's own, since it may wait for its person with a number while others select other items.
  const [item, setItem] = useState(() => getWindow(selectedResultId).currentItem);
  const isMissing = item === undefined;
  useEffect(() => {
    if (isMissing)
      logLists(MISSING_MODAL_ITEM_FAILED, { measurementItems: [], selectedResultId, listInstanceId });
    if (isMissing || !open) cancel();
  }, [isMissing, open, cancel, selectedResultId, listInstanceId]);
  if (!item) return null;

  const getNextItem = () => getWindow(item.id).nextItem;
  return (
    <NumberPadContainer
      item={item}
      getNextItem={getNextItem}
      hasNext={getNextItem() !== undefined}
      select={(next) => {
        setItem(next);
        dispatch(updateSelectedResultId(next.id));
      }}
      onSaved={lookAgain}
      listInstanceId={listInstanceId}
      numberPadModalOpenedFromButton={numberPadModalOpenedFromButton}
      goToListInstance={goToListInstance ?? goToList}
      online={online}
      cancel={cancel}
      complete={complete}
    />
  );
};
