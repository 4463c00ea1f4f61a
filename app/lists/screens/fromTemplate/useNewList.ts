import { useDispatch } from "react-redux";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { logLists } from "../../../core/logging";
import { getFullName, type Named } from "../../../core/text/names";
import { t } from "../../../core/translator";
import { LIST_INSTANCES } from "../../../items/navigation/paths";
import { useListMode } from "../../../items/navigation/useListMode";
import { useListValidation } from "../../../items/saving/useListValidation";
import { refreshListInstancesDisplay } from "../../../items/state/lists";
import { MODES } from "../../../listEngine/constants";
import { useHistory, useIsStillHere } from "../../../router";

const SHOWN_FOR = 2000;

interface Shown {
  /** Null when the person can't begin with the new list now. */
  readonly id: string | null;
  /** Whether the person finds it under "Manage lists", also when it is for somebody else or for later. */
  readonly isManaged: boolean;
  /** Somebody else whose list it is. */
  readonly assignee?: Named | null;
  /** The way back leads to the form again, for the next list. */
  readonly keepsForm: boolean;
}

/** What follows after a list is made, from a template or without: it is opened, or the failure is told. */
export const useNewList = () => {
  const dispatch = useDispatch();
  const history = useHistory();
  const isStillHere = useIsStillHere();
  const mode = useListMode();
  const { errorOnCreatingListInstance } = useListValidation();

  const showNewList = ({ id, isManaged, assignee, keepsForm }: Shown): void => {
    SnackbarManager.show(
      t("List created"),
      assignee && !isManaged
        ? { description: t("Assigned to %{person}", { person: getFullName(assignee) }) }
        : { duration: SHOWN_FOR },
    );
    dispatch(refreshListInstancesDisplay());
    if (!isStillHere()) return;
    const lists = `${LIST_INSTANCES}?mode=${id === null && isManaged ? MODES.MANAGE : mode}`;
    if (!keepsForm) history.replace(lists);
    else if (id === null) history.push(lists);
    if (id !== null) history.push(`${LIST_INSTANCES}/${id}?mode=${mode}`);
  };
  const failure = {
    event: "Error Creating Lists",
    text: (error: Error) => {
      errorOnCreatingListInstance(error);
      return t("Failed to create list, please try again");
    },
    log: logLists,
  };
  return { showNewList, failure };
};
