import { useState } from "react";
import { useAppTheme, usePromisePortal } from "../../components";
import { BottomBanner } from "../../components/BottomBanner";
import { openOrTell } from "../../components/openOrTell";
import { t } from "../../core/translator";
import { hasIosSupportEnded, isIosVersionLeaving } from "./iosSupport";

export const UnsupportedBanner = () => {
  const { colors } = useAppTheme();
  const { showPortal } = usePromisePortal();
  const [pastDate] = useState(hasIosSupportEnded);
  const [isShown, setIsShown] = useState(() => isIosVersionLeaving());
  if (!isShown) return null;
  const explain = async () => {
    const { UnsupportedModal } = await import("./UnsupportedModal");
    showPortal(UnsupportedModal, { pastDate, dismissBanner: () => setIsShown(false) });
  };
  return (
    <BottomBanner
      icon="alert-rhombus"
      text={
        pastDate ? t("This IOS version is unsupported.") : t("Support for this IOS version will end soon.")
      }
      textColor={colors.error}
      style={{ borderTopWidth: 1, borderTopColor: colors.gray400 }}
      onPress={() => void openOrTell(explain)}
    />
  );
};
