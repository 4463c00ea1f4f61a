/*
 * Builds one sentence about the owner of a cloud printer and one about the age of its status, and
 * shows them as a single text.
 */
import { Text, useAppTheme } from "../../../components";
import { useCurrent } from "../../../components/useCurrent";
import { fromSeconds, getTimeToUsingDefaultConfig, nowInSeconds } from "../../../core/time";
import { t } from "../../../core/translator";
import type { CloudPrinter } from "../../../peripherals/printers/CloudPrinter";

interface Props {
  readonly printer: Pick<CloudPrinter, "lastStatusCheckTimestamp" | "device">;
}

/** Says to which device the printer belongs, and how old its last status is. */
export const CloudPrinterStatusMessage = ({ printer }: Props) => {
  const { colors } = useAppTheme();
  const { lastStatusCheckTimestamp, device } = printer;
  const age = useCurrent(() => {
    // No age is shown for a printer whose status was never recorded.
    if (!lastStatusCheckTimestamp) return "";
    // Both times are in seconds. A timestamp slightly ahead of this device's clock would give a
    // negative age, so it is raised to 0. An age of 59.9 becomes 59 and is told in seconds; from
    // 60 on, the wording is relative.
    const secondsAgo = Math.max(0, Math.floor(nowInSeconds() - lastStatusCheckTimestamp));
    return secondsAgo < 60
      ? t("Status updated {{secondsAgo}} seconds ago.", { secondsAgo })
      : t("Status updated {{timeAgo}}.", {
          timeAgo: getTimeToUsingDefaultConfig(fromSeconds(lastStatusCheckTimestamp)),
        });
  }, 1000);
  const owner = device?.name
    ? t('Cloud printer settings controlled by "{{deviceName}}".', { deviceName: device.name })
    : t("Cloud printer settings controlled by another device.");
  return (
    <Text
      style={{ maxWidth: 320, textAlign: "center", color: colors.primary }}
    >{`${owner}\u00A0${age}`}</Text>
  );
};
