import { OfflineState } from "../../components";
import { t } from "../../core/translator";

interface Props {
  readonly onRetry?: () => void;
}

/** Nothing of the sensors is kept on the device. */
export const NoInternetState = ({ onRetry }: Props) => (
  <OfflineState caption={t("Viewing Sensors requires an internet connection.")} onRetry={onRetry} />
);
