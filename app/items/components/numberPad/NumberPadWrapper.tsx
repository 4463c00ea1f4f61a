import { useEffect, useState } from "react";
import { useDispatch, useSelector } from "react-redux";
import type { PopupProps } from "../../../components";
import { getMeasurementItemSlidingWindow, MEASUREMENT_CONTROL } from "../../../listEngine/measurement";
import { selectIsDeviceAdmin } from "../../../state/auth/personAuth";
import { useGoToListInstance } from "../../navigation/openList";
import type { AnsweredList } from "../../saving/useLeaveWhenDone";
import { selectSelectedResultId, updateSelectedResultId } from "../../state/lists";
import { NumberPadContainer, type NumberPadItem } from "./NumberPadContainer";
import { useTyped } from "./useTyped";

type Items = readonly (NumberPadItem | null | undefined)[];

interface Props extends PopupProps, Partial<AnsweredList> {
  /** The items through which the pad leads. A function is called whenever they are needed. */
  readonly itemResults?: Items | (() => Items);
  readonly listInstanceCounts?: { readonly ignored?: { readonly ids: readonly string[] } };
  readonly listInstanceId: string;
  /** The pad was opened by its own button, so the person doesn't want a probe for the next items either. */
  readonly numberPadModalOpenedFromButton?: boolean;
  /** By default it leads to the list as elsewhere in the lists. */
  readonly goToListInstance?: AnsweredList["goToListInstance"];
}

const NO_ITEMS: Items = [];

/** The number pad for the item that is selected in the store. */
export const NumberPadWrapper = ({
  itemResults = NO_ITEMS,
  listInstanceCounts,
  listInstanceId,
  numberPadModalOpenedFromButton = false,
  goToListInstance,
  online,
  open,
  cancel,
  complete,
}: Props) => {
  const dispatch = useDispatch();
  // The pad's own, since it may wait for its person with a number while others select other items.
  const [selectedResultId, setSelectedResultId] = useState(useSelector(selectSelectedResultId));
  const typed = useTyped();
  const select = (itemResultId: string, isExpected: boolean) => {
    // What is there was typed for this item already. Otherwise the pad shows its earlier value. An answer can bring up an item
    // that nobody has seen yet.
    typed.setEntry((entry) => (isExpected && entry?.text ? entry : null));
    if (!isExpected) typed.setAhead([]);
    setSelectedResultId(itemResultId);
    dispatch(updateSelectedResultId(itemResultId));
  };
  const isDeviceAdmin = useSelector(selectIsDeviceAdmin);
  const goToList = useGoToListInstance();
  const isOver = !selectedResultId || !open;
  useEffect(() => {
    if (isOver) cancel();
  }, [isOver, cancel]);
  if (!selectedResultId) return null;

  const getItems = () => (typeof itemResults === "function" ? itemResults() : itemResults);
  const getWindow = () =>
    getMeasurementItemSlidingWindow({
      itemResults: getItems(),
      currentMeasurementItemId: selectedResultId,
      ignoredItems: listInstanceCounts?.ignored?.ids ?? [],
      type: MEASUREMENT_CONTROL.MANUAL,
      isDeviceAdmin,
    });
  const { currentItem, nextItem } = getWindow();
  return (
    <NumberPadContainer
      key={selectedResultId}
      measurementItems={[currentItem, nextItem].filter((item) => item !== undefined)}
      getNextItem={() => getWindow().nextItem}
      getOrder={() =>
        getItems()
          .filter((item) => item?.isDisplayed !== false)
          .map((item) => item?.id)
          .join()
      }
      selectedResultId={selectedResultId}
      select={select}
      listInstanceId={listInstanceId}
      numberPadModalOpenedFromButton={numberPadModalOpenedFromButton}
      typed={typed}
      goToListInstance={goToListInstance ?? goToList}
      online={online}
      cancel={cancel}
      complete={complete}
    />
  );
};
