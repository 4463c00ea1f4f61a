/*
 * Explains that the schedule needs a connection; `Schedule` hands it to `OwnArea` while the device
 * is offline.
 */
import { OfflineState } from "../../components";
import { t } from "../../core/translator";

export const YouAreOffline = () => (
  <OfflineState
    header={t("You’re offline.")}
    caption={t(
      "The schedule cannot be viewed without an internet connection. Check your Wi-Fi or cellular data.",
    )}
  />
);
