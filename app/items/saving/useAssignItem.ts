import { useDispatch } from "react-redux";
import { useAuth } from "../../auth/components/AuthProvider";
import { nowInSeconds } from "../../core/time";
import { addToast } from "../../core/toaster";
import { t } from "../../core/translator";
import { types } from "../../listEngine/constants";
import { useListMutations } from "./withListMutations";

interface AssignedItem {
  readonly id: string;
  readonly itemTemplate?: { readonly id: string } | null;
}

/** Gives an item to a person, for this list or for all that come, or takes it from them. */
export const useAssignItem = () => {
  const dispatch = useDispatch();
  const { authedPersonId } = useAuth();
  const { makeCommitter } = useListMutations();
  return (
    { id, itemTemplate }: AssignedItem,
    selectedPersonId: string,
    assignmentAction: "TEMPORARY" | "PERMANENT" | "REMOVE",
  ): void =>
    makeCommitter({
      type: types.USER_ASSIGNS_ITEM,
      payload: {
        resultId: id,
        itemTemplateId: itemTemplate?.id ?? "",
        selectedPersonId,
        assignerId: authedPersonId,
        assignedTimestamp: nowInSeconds(),
        assignmentConfig: { assignmentAction },
      },
      onError: () =>
        dispatch(
          addToast({
            toastId: "ITEM_NOT_ASSIGNED",
            content: t("The item was not assigned. Please try again."),
          }),
        ),
    });
};
