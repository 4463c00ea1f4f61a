import { OfflineState } from "../../components";
import { t } from "../../core/translator";

/** Nothing of the sensors is kept on the device. */
export const NoInternetState = () => (
  <OfflineState caption={t("Viewing Sensors requires an internet connection.")} />
);
