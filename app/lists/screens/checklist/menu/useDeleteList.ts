import { useDispatch } from "react-redux";
import { graphql } from "react-relay";
import { logLists } from "../../../../core/logging";
import { t } from "../../../../core/translator";
import { useSave } from "../../../../graphql/client";
import { refreshListInstancesDisplay } from "../../../../items/state/lists";
import { useEnsureCanEndList } from "../../../components/listRights";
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
  readonly listTemplateId: string;
  readonly goToListInstance: () => void;
}

/** Deletes the list and leaves it. */
export const useDeleteList = ({ listInstanceId, listTemplateId, goToListInstance }: Screen) => {
  const dispatch = useDispatch();
  const { save } = useSave(
    async (commit) => {
      await commit<Mutation>({ mutation, variables: { id: listInstanceId } });
      dispatch(refreshListInstancesDisplay());
      goToListInstance();
    },
    {
      ensure: useEnsureCanEndList(listTemplateId),
      event: "LIST_NOT_DELETED",
      text: t("The list was not deleted."),
      log: logLists,
    },
  );
  return save;
};
