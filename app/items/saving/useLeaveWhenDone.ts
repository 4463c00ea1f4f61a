import { useCallback } from "react";
import { useDispatch } from "react-redux";
import type { IEnvironment } from "relay-runtime";
import { useHistory } from "../../router";
import { getListInstanceIdFromPath } from "../navigation/paths";
import { refreshListInstancesDisplay } from "../state/lists";
import type { SavedItemResult } from "./types";

/** The list to which the answered items belong. */
export interface AnsweredList {
  readonly listInstanceId: string;
  /** Without an id it closes the completed list. */
  readonly goToListInstance: (listInstanceId?: string) => void;
  /** Only the server has the list, and takes its answers. */
  readonly online?: boolean;
}

/** Whether the list is completed by now. Its screen may have been drawn before. */
export const checkIsDone = (environment: IEnvironment, listInstanceId: string): boolean =>
  Boolean(environment.getStore().getSource().get(listInstanceId)?.completionTimestamp);

/** Closes a process after its last answer, with which it submits itself. */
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
