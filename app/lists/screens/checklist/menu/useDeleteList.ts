import { useDispatch } from "react-redux";
import { graphql } from "react-relay";
import { logLists } from "../../../../core/logging";
import { addToast } from "../../../../core/toaster";
import { t } from "../../../../core/translator";
import { useMutation } from "../../../../graphql/client";
import { refreshListInstancesDisplay } from "../../../../items/state/lists";
import type { useDeleteListMutation as Mutation } from "./__generated__/useDeleteListMutation.graphql";

const mutation = graphql`
  mutation useDeleteListMutation($input: DeleteListInstanceInput!) {
    deleteListInstance(input: $input) {
      listInstance {
        id
        isActive
      }
    }
  }
`;

interface Screen {
  readonly listInstanceId: string;
  readonly goToListInstance: () => void;
}

/** Deletes the list and leaves it. */
export const useDeleteList = ({ listInstanceId, goToListInstance }: Screen) => {
  const dispatch = useDispatch();
  const mutations = useMutation();
  const deleteList = async (): Promise<void> => {
    const { error } = await mutations.commitMutationAsync<Mutation>({
      mutation,
      variables: { id: listInstanceId },
    });
    if (error) throw error;
    dispatch(refreshListInstancesDisplay());
    goToListInstance();
  };
  return () =>
    void deleteList().catch((error: unknown) => {
      logLists.error("LIST_NOT_DELETED", error);
      const content = t("The list was not deleted. Please try again.");
      dispatch(addToast({ toastId: "LIST_NOT_DELETED", content }));
    });
};
