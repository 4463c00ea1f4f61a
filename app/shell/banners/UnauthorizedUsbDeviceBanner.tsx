/*
 * Warns about a connected USB device that the application may not use, and opens a guide to
 * solving it. One selector decides both whether the banner is drawn and when its appearance is
 * logged.
 */
import { useEffect } from "react";
import { useSelector } from "react-redux";
import { Text, useAppTheme, usePromisePortal } from "../../components";
import { BottomBanner } from "../../components/BottomBanner";
import { openOrTell } from "../../components/openOrTell";
import { loggers } from "../../core/logging";
import { t } from "../../core/translator";
import { selectUnauthorizedUsbDevice } from "../../peripherals/state/devices";

export const UnauthorizedUsbDeviceBanner = () => {
  const { colors } = useAppTheme();
  const { showPortal } = usePromisePortal();
  const isShown = useSelector(selectUnauthorizedUsbDevice);
  // Depends on the selected value, so it logs when the banner appears and not at every render. It
  // has to stay above the early return, because hooks may not be skipped between renders.
  useEffect(() => {
    if (isShown) loggers.label("UnauthorizedUsbDeviceBanner shown");
  }, [isShown]);
  if (!isShown) return null;
  // Imports the guide only when it is asked for, so its code does not weigh on the frame.
  const showGuide = async () => {
    const { TroubleshootUnauthorizedUsbDeviceModal } =
      await import("../../printers/components/TroubleshootUnauthorizedUsbDeviceModal");
    showPortal(TroubleshootUnauthorizedUsbDeviceModal);
  };
  return (
    <BottomBanner
      icon="lock-alert-outline"
      text={t("Kevra detected a USB device, but does not have permission to connect.")}
      backgroundColor={colors.black4}
      textColor={colors.white1}
      onPress={() => void openOrTell(showGuide)}
      right={
        <Text variant="button" style={{ color: colors.white1 }}>
          {t("Troubleshoot")}
        </Text>
      }
    />
  );
};
