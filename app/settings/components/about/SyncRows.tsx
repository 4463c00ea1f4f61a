/*
 * Rows that tell when the device last synced and how much is still to be sent or downloaded. The
 * counts come from the store, but `useUnsent` has to count first, so the row for sending stays
 * blank until then. `describe` turns the numbers into text for both rows. The details dialog is
 * loaded only when somebody asks for it.
 */
import { useSelector } from "react-redux";
import { usePromisePortal } from "../../../components";
import { openOrTell } from "../../../components/openOrTell";
import type { State } from "../../../core/store/state";
import { t } from "../../../core/translator";
import { selectDirtyEventCount, syncInfoSelector } from "../../../state/syncInfo";
import { useLastSync } from "../../../sync/components/useLastSync";
import { selectIncompleteFileDownloads } from "../../../sync/state/fileDownload";
import { selectIncompleteFileUploads } from "../../../sync/state/fileUpload";
import { useUnsent } from "../useUnsent";
import { InfoRow } from "./InfoRow";

/**
 * Leaves out whatever is zero: 3 changes and 1 file give "3 changes, 1 file", 0 and 2 give "2
 * files", 0 and 0 give "Nothing".
 */
const describe = (changes: number, files: number): string => {
  const parts = [
    changes > 0 && t({ one: "1 change", other: "%{count} changes" }, { count: changes }),
    files > 0 && t({ one: "1 file", other: "%{count} files" }, { count: files }),
  ].filter((part) => part !== false);
  return parts.length > 0 ? parts.join(", ") : t("Nothing");
};

/** Shows the last sync, and how much is still to be sent or downloaded. */
export const SyncRows = () => {
  const { showPortal } = usePromisePortal();
  const { syncUpError, syncDownError } = useSelector(syncInfoSelector);
  const lastSyncTime = useLastSync();
  // `useUnsent` updates the number of changes in the store. Until it has counted, that number may be outdated.
  const isCounted = useUnsent().unsent !== null;
  const changes = useSelector(selectDirtyEventCount);
  // Selects the length and not the list, so the row renders again only when the number changes.
  const uploads = useSelector((state: State) => selectIncompleteFileUploads(state).length);
  const downloads = useSelector((state: State) => selectIncompleteFileDownloads(state).length);
  // The dialog's code is imported on the first press, so the import can fail; `openOrTell`
  // therefore wraps the call.
  const showDetails = async () => {
    const { SyncStatusModal } = await import("../../../sync/components/SyncStatusModal");
    showPortal(SyncStatusModal);
  };
  return (
    <>
      <InfoRow
        name={t("Last Sync")}
        value={
          syncUpError || syncDownError
            ? t("Unable to connect.")
            : t("Synced %{lastSyncTime}", { lastSyncTime })
        }
        action={{
          label: t("Details"),
          icon: "chevron-right",
          onPress: () => void openOrTell(showDetails),
        }}
      />
      <InfoRow name={t("Waiting to be sent")} value={isCounted ? describe(changes, uploads) : ""} />
      <InfoRow name={t("Waiting to be downloaded")} value={describe(0, downloads)} />
    </>
  );
};
