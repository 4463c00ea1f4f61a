import { OfflineState } from "../../components";
import { t } from "../../core/translator";

interface Props {
  readonly onRetry?: () => void;
}

/** Sensors need a connection, since the device stores nothing of them. */
export const NoInternetState = ({ onRetry }: Props) => (
  <OfflineState caption={t("Viewing Sensors requires an internet connection.")} onRetry={onRetry} />
);
