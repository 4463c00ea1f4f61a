/*
 * Shows a fixed message about a silent sensor. Its texts follow the spread, so `popup` cannot
 * replace them.
 */
import type { PopupProps } from "../../../components";
import { AlertModal } from "../../../components/AlertModal";
import { t } from "../../../core/translator";

export const SensorUnavailableModal = (popup: PopupProps) => (
  <AlertModal
    {...popup}
    title={t("Sensor Unavailable")}
    text={t("It's been more than 60 minutes since communication with sensor")}
    dismissText={t("OK, got it")}
  />
);
