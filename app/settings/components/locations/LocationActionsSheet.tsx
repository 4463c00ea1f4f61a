/*
 * Sheet of actions for one location, which first shows a menu and then, after "Remove location",
 * the confirmation. Unsent data is looked for when the sheet mounts and once more when the user
 * confirms, as changes may have come in between. The open location is removed by resetting the
 * app, another one by `removeLocation`.
 */
import { useEffect, useState } from "react";
import { useDispatch, useSelector } from "react-redux";
import { removeLocation } from "../../../auth/reset";
import { useResetApp } from "../../../auth/useResetApp";
import type { PopupProps } from "../../../components";
import { BottomSheet } from "../../../components/BottomSheet";
import { useStable } from "../../../components/useStable";
import { t } from "../../../core/translator";
import { useSave } from "../../../graphql/client";
import { selectLocationId } from "../../../state/auth/deviceAuth";
import { syncUp } from "../../../state/syncInfo";
import { checkHasUnsentAt, type Unsent } from "../../../sync/unsent";
import { useUnsent } from "../useUnsent";
import { ConfirmRemoveLocation } from "./ConfirmRemoveLocation";

interface Props extends PopupProps {
  readonly selectedLocationId: string;
  readonly selectedLocationName: string;
}

/**
 * Failed files count as well: `{ isWaiting: false, failedFiles: 2 }` gives true, although nothing
 * is waiting to be sent.
 */
const holdsSomething = ({ isWaiting, failedFiles }: Unsent): boolean => isWaiting || failedFiles > 0;

/**
 * Whether removing the location would lose unsent data, of the open location or the selected one. Null until both are
 * checked.
 */
const useUnsyncedData = (selectedLocationId: string, isOpen: boolean) => {
  const { unsent, count } = useUnsent();
  // Null means not checked yet, which is different from false: the confirmation must not claim
  // that nothing is lost before this is known.
  const [isElsewhere, setIsElsewhere] = useState<boolean | null>(null);
  const lookElsewhere = useStable(async () => {
    // For the open location this is false without a query, because `useUnsent` already counts
    // there.
    const found = !isOpen && (await checkHasUnsentAt(selectedLocationId));
    setIsElsewhere(found);
    return found;
  });
  useEffect(() => void lookElsewhere(), [lookElsewhere]);
  return {
    hasUnsyncedData: unsent && isElsewhere !== null ? holdsSomething(unsent) || isElsewhere : null,
    // Both steps also update the state behind `hasUnsyncedData`, so a true result makes the sheet
    // render its warning. The count is skipped if the first step has already found something.
    check: async () => (await lookElsewhere()) || holdsSomething(await count()),
  };
};

export const LocationActionsSheet = ({
  selectedLocationId,
  selectedLocationName,
  open,
  requestClose,
  cancel,
  complete,
}: Props) => {
  const dispatch = useDispatch();
  const isOpen = selectedLocationId === useSelector(selectLocationId);
  const [isAsking, setIsAsking] = useState(false);
  const { reset, resetInProgress } = useResetApp();
  const { hasUnsyncedData, check } = useUnsyncedData(selectedLocationId, isOpen);
  const { save: remove, isSaving } = useSave(
    async () => {
      // Checks again before removing: if there is unsent data now, the sheet shows its warning first.
      if (!hasUnsyncedData && (await check())) return;
      // `complete` is not called on this path, only after another location has been removed.
      if (isOpen) return reset("location_actions_sheet", true);
      await removeLocation(selectedLocationId);
      complete();
    },
    { event: "LOCATION_NOT_REMOVED", text: t("The location could not be removed.") },
  );
  // Sending starts before the question appears, so that less may be left unsent by the time the
  // user confirms. If the checks are still running, the sheet shows just its title until they are
  // done.
  const ask = () => {
    dispatch(syncUp());
    setIsAsking(true);
  };
  return (
    <BottomSheet
      visible={open}
      onClose={cancel}
      accessibilityLabel={selectedLocationName}
      renderHeader={() =>
        isAsking && hasUnsyncedData !== null ? (
          <BottomSheet.Header borderless>
            <ConfirmRemoveLocation
              locationName={selectedLocationName}
              hasUnsyncedData={hasUnsyncedData}
              isRemoving={isSaving || resetInProgress}
              cancel={() => setIsAsking(false)}
              remove={() => void remove()}
            />
          </BottomSheet.Header>
        ) : (
          <BottomSheet.Header title={selectedLocationName} />
        )
      }
      renderContent={
        isAsking
          ? undefined
          : () => (
              <>
                <BottomSheet.RowItem iconName="trash-can" text={t("Remove location")} onPress={ask} />
                <BottomSheet.RowItem iconName="close" text={t("Cancel")} onPress={requestClose} />
                <BottomSheet.RowItem />
              </>
            )
      }
    />
  );
};
