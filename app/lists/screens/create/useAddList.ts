import { useDispatch, useSelector } from "react-redux";
import { graphql } from "react-relay";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { isFlagEnabled } from "../../../core/application/devFlags";
import { logLists } from "../../../core/logging";
import { nowInSeconds } from "../../../core/time";
import { t } from "../../../core/translator";
import { commitForPayload, useSave } from "../../../graphql/client";
import { LIST_INSTANCES } from "../../../items/navigation/paths";
import { useListMode } from "../../../items/navigation/useListMode";
import { useListValidation } from "../../../items/saving/useListValidation";
import { refreshListInstancesDisplay, toggleListCategoryFilter } from "../../../items/state/lists";
import { useHistory } from "../../../router";
import { selectLocationId } from "../../../state/auth/deviceAuth";
import { selectAuthedPersonId } from "../../../state/auth/personAuth";
import { enqueueListGenerationJobs, type ListGenerationRequest } from "../../state/listGeneration";
import type { createListFromTemplateMutation } from "./__generated__/createListFromTemplateMutation.graphql";

const mutation = graphql`
  mutation createListFromTemplateMutation($input: CreateListInstanceInput!) {
    createListInstance(input: $input) {
      listInstance {
        id
        assignedPerson {
          id
        }
        displayTimestamp
      }
    }
  }
`;

/** Makes a list from a template, and leads to it where the person can begin at once. */
export const useAddList = () => {
  const dispatch = useDispatch();
  const history = useHistory();
  const mode = useListMode();
  const personId = useSelector(selectAuthedPersonId);
  const locationId = useSelector(selectLocationId);
  const { errorOnCreatingListInstance } = useListValidation();

  const addList = async (input: ListGenerationRequest["input"]): Promise<void> => {
    if (isFlagEnabled("LIST_GENERATION_QUEUE") && locationId !== null) {
      dispatch(enqueueListGenerationJobs([{ locationId, authedPersonId: personId ?? null, input }]));
      dispatch(toggleListCategoryFilter(false));
      history.push(`${LIST_INSTANCES}?mode=${mode}`);
      return;
    }
    const { payload } = await commitForPayload<createListFromTemplateMutation>({
      mutation,
      variables: input,
    });
    const list = payload.listInstance;
    const isOwn = !list?.assignedPerson || list.assignedPerson.id === personId;
    const isDisplayed = (list?.displayTimestamp ?? 0) <= nowInSeconds();
    SnackbarManager.show(t("List created"));
    dispatch(refreshListInstancesDisplay());
    dispatch(toggleListCategoryFilter(false));
    const path = list && isOwn && isDisplayed ? `${LIST_INSTANCES}/${list.id}` : LIST_INSTANCES;
    history.push(`${path}?mode=${mode}`);
  };
  return useSave(addList, {
    event: "Error Creating Lists",
    text: (error) =>
      errorOnCreatingListInstance(error) ? null : t("Failed to create list, please try again"),
    log: logLists,
  });
};
