import { useCallback } from "react";
import { useDispatch } from "react-redux";
import { useHistory } from "../../router";
import { getListInstanceIdFromPath } from "../navigation/paths";
import { refreshListInstancesDisplay } from "../state/lists";
import type { SavedItemResult } from "./types";

/** The list whose items are answered. */
export interface AnsweredList {
  readonly listInstanceId: string;
  /** Without an id it leaves a list that is done. */
  readonly goToListInstance: (listInstanceId?: string) => void;
  /** Only the server has it, and takes its answers. */
  readonly online?: boolean;
}

/** A process submits itself with its last answer. Whoever still looks at it then leaves it. */
export const useLeaveWhenDone = ({ listInstanceId, goToListInstance }: AnsweredList) => {
  const dispatch = useDispatch();
  const history = useHistory();
  return useCallback(
    ([saved]: readonly SavedItemResult[]): void => {
      if (!saved?.listInstance?.completionTimestamp) return;
      dispatch(refreshListInstancesDisplay());
      if (getListInstanceIdFromPath(history.location.pathname) === listInstanceId) goToListInstance();
    },
    [dispatch, history, listInstanceId, goToListInstance],
  );
};
