import { useDispatch, useStore } from "react-redux";
import { graphql } from "react-relay";
import { isFlagEnabled } from "../../../core/application/devFlags";
import type { State } from "../../../core/store/state";
import { nowInSeconds } from "../../../core/time";
import type { Commit } from "../../../graphql/client";
import { LIST_INSTANCES } from "../../../items/navigation/paths";
import { useListMode } from "../../../items/navigation/useListMode";
import { selectCanManageList } from "../../../items/state/lists";
import { useHistory } from "../../../router";
import { selectLocationId } from "../../../state/auth/deviceAuth";
import { selectAuthedPersonId } from "../../../state/auth/personAuth";
import type { ConfiguredList } from "../../components/configuration/ConfigurationForm";
import { useEnsureCanMakeList } from "../../components/listRights";
import { enqueueListGenerationJobs } from "../../state/listGeneration";
import type { createListFromTemplateMutation } from "./__generated__/createListFromTemplateMutation.graphql";
import { useNewList } from "./useNewList";

const mutation = graphql`
  mutation createListFromTemplateMutation($input: CreateListInstanceInput!) {
    createListInstance(input: $input) {
      listInstance {
        id
        assignedPerson {
          id
          firstName
          lastName
        }
        displayTimestamp
      }
    }
  }
`;

/** Makes a list from a template, and leads to it where the person can begin at once. */
export const useAddList = (listTemplateId: string) => {
  const dispatch = useDispatch();
  const history = useHistory();
  const mode = useListMode();
  const store = useStore<State>();
  const ensureCanMakeList = useEnsureCanMakeList(listTemplateId);
  const { showNewList, failure } = useNewList();

  const addList = async (commit: Commit, configured: ConfiguredList): Promise<void> => {
    const input = { listTemplateId, ...configured };
    const personId = selectAuthedPersonId(store.getState());
    const locationId = selectLocationId(store.getState());
    if (isFlagEnabled("LIST_GENERATION_QUEUE") && locationId !== null) {
      dispatch(enqueueListGenerationJobs([{ locationId, authedPersonId: personId ?? null, input }]));
      history.push(`${LIST_INSTANCES}?mode=${mode}`);
      return;
    }
    const { payload } = await commit<createListFromTemplateMutation>({
      mutation,
      variables: input,
    });
    const list = payload.listInstance;
    const isOwn = !list?.assignedPerson || list.assignedPerson.id === personId;
    const isDisplayed = (list?.displayTimestamp ?? 0) <= nowInSeconds();
    showNewList({
      id: list && isOwn && isDisplayed ? list.id : null,
      isManaged: selectCanManageList(store.getState(), listTemplateId),
      assignee: isOwn ? null : list.assignedPerson,
      keepsForm: true,
    });
  };
  return { addList, ensureCanMakeList, failure };
};
