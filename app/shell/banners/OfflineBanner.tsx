/*
 * Tells people that the device is cut off, unless its preferences switch this banner off, and
 * explains on request what that means. Both conditions come from the store, so the banner appears
 * and disappears with them.
 */
import { useSelector } from "react-redux";
import { useAppTheme, usePromisePortal } from "../../components";
import { BottomBanner } from "../../components/BottomBanner";
import { openOrTell } from "../../components/openOrTell";
import { t } from "../../core/translator";
import { selectDevicePreferences } from "../../state/settings/selectors";
import { selectIsCutOff } from "../../state/syncInfo";

export const OfflineBanner = () => {
  const { colors } = useAppTheme();
  const { showPortal } = usePromisePortal();
  const isWanted = useSelector(selectDevicePreferences).banner.offline.visible;
  const isCutOff = useSelector(selectIsCutOff);
  const explain = async () => {
    const { OfflineModal } = await import("./OfflineModal");
    showPortal(OfflineModal);
  };
  // Stands after all hooks, since React needs them to run in the same order at each render.
  if (!isWanted || !isCutOff) return null;
  return (
    <BottomBanner
      icon="cloud-off-outline"
      text={t("You’re offline.")}
      backgroundColor={colors.gray200}
      style={{ borderTopWidth: 1, borderTopColor: colors.gray400 }}
      onPress={() => void openOrTell(explain)}
    />
  );
};
