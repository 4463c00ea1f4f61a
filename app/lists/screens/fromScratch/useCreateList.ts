/*
 * Saves a hand-made list draft and hands the result over for display. The hook builds the input
 * from the draft and the store, commits it through `useSave`, and then compares the recipients and
 * the display time with the signed-in person and the device settings. Only a list that passes both
 * checks is handed on with its id; otherwise the id is null.
 */
import { useStore } from "react-redux";
import { graphql } from "react-relay";
import type { State } from "../../../core/store/state";
import { nowInSeconds, ONE_MINUTE_IN_SECONDS } from "../../../core/time";
import { type Commit, useSave } from "../../../graphql/client";
import type { Recipients } from "../../../items/components/listPlan/recipients";
import { selectRelayLocationId } from "../../../state/auth/deviceAuth";
import { selectAuthedPersonId, selectLoggedInPersonRoles } from "../../../state/auth/personAuth";
import { selectDeviceListsSettings } from "../../../state/settings/selectors";
import { useNewList } from "../fromTemplate/useNewList";
import type { useCreateListMutation } from "./__generated__/useCreateListMutation.graphql";
import { type ListDraft, getFromScratchPayload } from "./listDraft";

const mutation = graphql`
  mutation useCreateListMutation($input: CreateNewListFromScratchInput!) {
    createNewListFromScratch(input: $input) {
      listInstance {
        id
        displayTimestamp
      }
    }
  }
`;

const shouldAuthedPersonSeeList = (state: State, { choice, personId, roleIds }: Recipients): boolean => {
  if (choice === "specificPerson") return personId === selectAuthedPersonId(state);
  // One shared role is enough; with no role chosen, nobody matches.
  if (choice === "specificRoles")
    return selectLoggedInPersonRoles(state).some(({ id }) => roleIds.includes(id));
  return true;
};

/** Whether the list is shown now, which may be before its display time. */
const isDisplayed = (state: State, displayTimestamp: number): boolean => {
  const { shouldShowTasksListsEarly, displayBeforeTimestamp } = selectDeviceListsSettings(state);
  // Without the early setting, or with no timestamp for it, the present moment is the limit.
  const shownUntil = (shouldShowTasksListsEarly && displayBeforeTimestamp) || nowInSeconds();
  // Less than a minute ahead still counts as shown: with a limit of 1000, a display time of 1059
  // passes and 1060 does not.
  return displayTimestamp - shownUntil < ONE_MINUTE_IN_SECONDS;
};

/** Makes the list, and opens it when the person can begin at once. */
export const useCreateList = (draft: ListDraft, displayTimestamp: number) => {
  const store = useStore<State>();
  const { showNewList, failure } = useNewList();

  const create = async (commit: Commit): Promise<void> => {
    // Read before the commit, so the checks below judge the person who pressed save, even if
    // somebody else signs in meanwhile.
    const state = store.getState();
    const { payload } = await commit<useCreateListMutation>({
      mutation,
      variables: getFromScratchPayload(selectRelayLocationId(state), draft, displayTimestamp),
    });
    const list = payload.listInstance;
    const isReady =
      shouldAuthedPersonSeeList(state, draft.recipients) && isDisplayed(state, list?.displayTimestamp ?? 0);
    // Whoever makes a list without a template manages it.
    showNewList({ id: list && isReady ? list.id : null, isManaged: true, keepsForm: false });
  };
  const { save, isSaving } = useSave(create, failure);
  return { createList: save, isSaving };
};
