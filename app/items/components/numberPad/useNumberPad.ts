/*
 * Gives a screen one stable function that selects an item result in the store and then shows the
 * pad in a portal. The pad receives the getter of the items instead of a finished array, so it can
 * read them anew while it is open.
 */
import { useCallback } from "react";
import { useDispatch } from "react-redux";
import { usePromisePortal } from "../../../components";
import type { AnsweredList } from "../../saving/useLeaveWhenDone";
import { updateSelectedResultId } from "../../state/lists";
import type { NumberPadItem } from "./numberPadItem";
import { NumberPadWrapper } from "./NumberPadWrapper";

interface Screen extends AnsweredList {
  readonly getItemResults: () => readonly NumberPadItem[];
}

/** Opens the number pad for an item of the shown list. */
export const useNumberPad = ({ listInstanceId, getItemResults, goToListInstance, online }: Screen) => {
  const dispatch = useDispatch();
  const { showPortal } = usePromisePortal();
  return useCallback(
    (itemResultId: string, numberPadModalOpenedFromButton = false) => {
      // The props below don't name the item, so the selection is set before the pad shows.
      dispatch(updateSelectedResultId(itemResultId));
      showPortal(NumberPadWrapper, {
        itemResults: getItemResults,
        listInstanceId,
        numberPadModalOpenedFromButton,
        goToListInstance,
        online,
      });
    },
    [dispatch, showPortal, listInstanceId, getItemResults, goToListInstance, online],
  );
};
