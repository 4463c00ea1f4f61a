import { useDispatch } from "react-redux";
import { useAuth } from "../../../auth/components/AuthProvider";
import { Button, EmptyState } from "../../../components";
import { t } from "../../../core/translator";
import { updateItemUuid } from "../../../items/state/lists";

interface Item {
  readonly id: string;
  readonly itemTemplate?: {
    readonly text?: string | null;
    readonly manualEntryEnabled?: boolean | null;
  } | null;
}

interface Props {
  readonly itemResults: readonly Item[];
  readonly previousItem?: Item;
  readonly currentItem?: Item;
  readonly nextItem?: Item;
  readonly listInstanceId: string;
  /** Of the list. */
  readonly completionTimestamp?: number | null;
  readonly onUserPressedNumberPadButton: (itemResultId: string, isOpenedFromButton: boolean) => void;
  readonly goToListInstance: (
    listInstanceId: string,
    params: { readonly sourceItemResultId?: string },
  ) => void;
}

/** Where a probe measures an item, in place of the list. This version measures with no probe yet. */
export const ProbeMeasurementContainer = ({
  currentItem,
  listInstanceId,
  onUserPressedNumberPadButton,
  goToListInstance,
}: Props) => {
  const dispatch = useDispatch();
  const { isDeviceAdmin } = useAuth();
  const back = () => {
    goToListInstance(listInstanceId, { sourceItemResultId: currentItem?.id });
    dispatch(updateItemUuid(null));
  };
  return (
    <EmptyState
      icon="thermometer-probe"
      header={currentItem?.itemTemplate?.text ?? ""}
      caption={t("Measuring with a probe is not available yet.")}
    >
      {currentItem && (isDeviceAdmin || currentItem.itemTemplate?.manualEntryEnabled) && (
        <Button
          size="large"
          icon="calculator"
          onPress={() => {
            back();
            onUserPressedNumberPadButton(currentItem.id, true);
          }}
        >
          {t("Enter by hand")}
        </Button>
      )}
      <Button outlined onPress={back}>
        {t("Back to the list")}
      </Button>
    </EmptyState>
  );
};
