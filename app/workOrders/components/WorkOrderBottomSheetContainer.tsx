/*
 * Builds the menu of one work order and passes it to the sheet component that lists use too. Edit
 * and Email push a path made from the instance id, while Delete asks with the title first and then
 * runs the function from useDeleteWorkOrder. The other popup props go on to the sheet untouched;
 * requestClose is taken out because the options call it as well.
 */
import type { PopupProps } from "../../components";
import { t } from "../../core/translator";
import { EDIT_WORK_ORDER, EMAIL_WORK_ORDER, withId } from "../../items/navigation/paths";
import { confirmListDeletion } from "../../lists/components/confirmations";
import {
  ListMenuBottomSheetComponent,
  type SheetOption,
} from "../../lists/components/ListMenuBottomSheetComponent";
import { useHistory } from "../../router";
import { useDeleteWorkOrder } from "./useDeleteWorkOrder";

interface Props extends PopupProps {
  readonly instanceId: string;
  readonly title: string;
  readonly allowManualEmails: boolean;
}

/** The menu of a work order. Each option closes the sheet first and is then carried out. */
export const WorkOrderBottomSheetContainer = ({
  instanceId,
  title,
  allowManualEmails,
  requestClose,
  ...popup
}: Props) => {
  const history = useHistory();
  const deleteWorkOrder = useDeleteWorkOrder(instanceId);
  // Wraps an action so that the close request goes out before it. The other way round, a new route
  // or the confirmation would start while the sheet is still open.
  const then = (work: () => void) => () => {
    requestClose();
    work();
  };
  // A refused confirmation ends here, with nothing sent.
  const askAndDelete = async () => {
    if (await confirmListDeletion(title)) await deleteWorkOrder();
  };
  // Without manual emails the spread adds an empty array, which leaves Edit and Delete.
  const options: readonly SheetOption[] = [
    {
      key: "edit",
      text: t("Edit Work Order"),
      iconName: "pencil",
      onPress: then(() => history.push(withId(EDIT_WORK_ORDER, instanceId))),
    },
    ...(allowManualEmails
      ? [
          {
            key: "email",
            text: t("Email Work Order"),
            iconName: "send",
            onPress: then(() => history.push(withId(EMAIL_WORK_ORDER, instanceId))),
          } as const,
        ]
      : []),
    {
      key: "delete",
      text: t("Delete Work Order"),
      iconName: "trash-can-outline",
      onPress: then(() => void askAndDelete()),
    },
  ];
  return (
    <ListMenuBottomSheetComponent
      {...popup}
      listTitle={title}
      options={options}
      requestClose={requestClose}
    />
  );
};
