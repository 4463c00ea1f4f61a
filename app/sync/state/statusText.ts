import { NETWORK_STATUS } from "../../core/constants";
import { fromSeconds } from "../../core/time";
import { t } from "../../core/translator";
import { type SyncInfo, UNREACHABLE } from "../../state/syncInfo";

interface SyncStatus {
  readonly text: string;
  /** Something keeps the device from synchronising. */
  readonly isProblem: boolean;
}

const SAVING = { one: "Saving 1 change...", other: "Saving %{count}/%{total} changes..." };
const UNSAVED = { one: "1 unsaved change", other: "%{count}/%{total} unsaved changes" };

/** The text about synchronisation in the top bar. It has a second line where there is room. */
export const getSyncStatus = (info: SyncInfo, isMobile: boolean): SyncStatus => {
  const { dirtyEventCount: total, syncingUp, syncingDown, connectivityStatus } = info;
  // Some of the rows that are sent may be for support, and no change of anybody.
  const recordUpload = Math.min(info.recordUpload, total);
  const isConnected =
    connectivityStatus !== NETWORK_STATUS.NONE && connectivityStatus !== NETWORK_STATUS.UNKNOWN;
  if (!isConnected) return { text: t("NO INTERNET"), isProblem: true };

  if (info.serverStatus === UNREACHABLE) {
    const count = recordUpload || total;
    const lines = isMobile || count === 0 ? [] : [t(UNSAVED, { count, total })];
    return { text: [...lines, t("NO INTERNET")].join("\n"), isProblem: true };
  }
  if (syncingUp && recordUpload > 0)
    return { text: t(SAVING, { count: recordUpload, total }), isProblem: false };
  if (syncingDown) return { text: t("Syncing Down..."), isProblem: false };
  if (info.syncUpError || info.syncDownError) return { text: t("ERROR"), isProblem: !syncingUp };
  const timeInThePast = fromSeconds(info.lastSynced).format("h:mm a");
  return { text: t("Synced at %{timeInThePast}", { timeInThePast }), isProblem: false };
};
