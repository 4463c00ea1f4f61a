import { useCallback } from "react";
import { useDispatch } from "react-redux";
import { usePromisePortal } from "../../../components";
import { updateSelectedResultId } from "../../state/lists";
import type { NumberPadItem } from "./NumberPadContainer";
import { NumberPadWrapper } from "./NumberPadWrapper";

interface Screen {
  readonly listInstanceId: string;
  readonly getItemResults: () => readonly NumberPadItem[];
  readonly goToListInstance: (listInstanceId?: string) => void;
}

/** Opens the number pad on an item of the list that is shown. */
export const useNumberPad = ({ listInstanceId, getItemResults, goToListInstance }: Screen) => {
  const dispatch = useDispatch();
  const { showPortal } = usePromisePortal();
  return useCallback(
    (itemResultId: string, numberPadModalOpenedFromButton = false) => {
      dispatch(updateSelectedResultId(itemResultId));
      showPortal(NumberPadWrapper, {
        itemResults: getItemResults,
        listInstanceId,
        numberPadModalOpenedFromButton,
        goToListInstance,
      });
    },
    [dispatch, showPortal, listInstanceId, getItemResults, goToListInstance],
  );
};
