import type { PopupProps } from "../../../../components";
import { t } from "../../../../core/translator";
import { ListMenuBottomSheetComponent } from "../../../components/ListMenuBottomSheetComponent";

interface Props extends PopupProps {
  readonly listInstanceId: string;
  readonly listInstanceTitle?: string;
  readonly listTemplateTitle: string;
  readonly goToListInstance: (listInstanceId: string) => void;
}

/** What can be done with a process. Its options come with time and temperature. */
export const LogMenuBottomSheetContainer = ({
  listInstanceTitle,
  listTemplateTitle,
  open,
  requestClose,
  cancel,
}: Props) => (
  <ListMenuBottomSheetComponent
    listTitle={listInstanceTitle || listTemplateTitle}
    options={[
      {
        key: "notAvailable",
        text: t("Not available yet."),
        iconName: "clock-outline",
        onPress: requestClose,
        disabled: true,
      },
    ]}
    open={open}
    requestClose={requestClose}
    cancel={cancel}
  />
);
