import { useDispatch } from "react-redux";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { logLists } from "../../../core/logging";
import { t } from "../../../core/translator";
import { LIST_INSTANCES } from "../../../items/navigation/paths";
import { useListMode } from "../../../items/navigation/useListMode";
import { useListValidation } from "../../../items/saving/useListValidation";
import { refreshListInstancesDisplay } from "../../../items/state/lists";
import { useHistory, useIsStillHere } from "../../../router";

const SHOWN_FOR = 2000;

interface Shown {
  /** Null when the person can't begin with the new list now. */
  readonly id: string | null;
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

  const showNewList = ({ id, keepsForm }: Shown): void => {
    SnackbarManager.show(t("List created"), { duration: SHOWN_FOR });
    dispatch(refreshListInstancesDisplay());
    if (!isStillHere()) return;
    const allLists = `${LIST_INSTANCES}?mode=${mode}`;
    if (!keepsForm) history.replace(allLists);
    else if (id === null) history.push(allLists);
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
