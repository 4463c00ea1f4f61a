import { StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import {
  Icon,
  Text,
  TEXT_SCALE,
  Touchable,
  layoutMetrics,
  useAppTheme,
  useDimensions,
  usePromisePortal,
} from "../../components";
import { openOrTell } from "../../components/openOrTell";
import { t } from "../../core/translator";
import { selectLocationName } from "../../state/auth/deviceAuth";
import { syncInfoSelector } from "../../state/syncInfo";
import { getSyncStatus } from "../../sync/state/statusText";

/**
 * Names the location and says whether everything was sent to the server. A press opens the device's other locations.
 */
export const SyncStatus = () => {
  const { showPortal } = usePromisePortal();
  const { colors } = useAppTheme();
  const { isMobile } = useDimensions();
  const locationName = useSelector(selectLocationName) ?? "";
  const syncInfo = useSelector(syncInfoSelector);
  const { text, isProblem } = getSyncStatus(syncInfo, isMobile);
  const isSyncing = syncInfo.syncingUp || syncInfo.syncingDown;
  const color = isProblem ? colors.error : colors.textMuted;
  // Loaded here and not with `lazy`, since React would delay the pop-up by 300 ms.
  const showDetails = async () => {
    const { SyncStatusModal } = await import("../../sync/components/SyncStatusModal");
    showPortal(SyncStatusModal);
  };
  const showLocations = async () => {
    const { LocationsBottomSheet } = await import("../../auth/components/LocationsBottomSheet");
    showPortal(LocationsBottomSheet, { showDetails: () => void openOrTell(showDetails) });
  };
  return (
    <Touchable
      aria-label={t("%{locationName}. %{status}", { locationName, status: text })}
      activeOpacity={0.9}
      onPress={() => void openOrTell(showLocations)}
      style={[styles.block, !isMobile && styles.centred]}
    >
      <View style={styles.line}>
        <Text variant="subtitle1" numberOfLines={1} style={styles.text}>
          {locationName}
        </Text>
        <Icon name="chevron-down" size={layoutMetrics.icon.sm} color={colors.textMuted} />
      </View>
      <View style={styles.line}>
        <Icon
          name={isProblem ? "cloud-off-outline" : isSyncing ? "cloud-sync-outline" : "cloud-check-outline"}
          size={16}
          color={color}
        />
        <Text variant="caption" numberOfLines={Math.ceil(2 * TEXT_SCALE)} style={[styles.text, { color }]}>
          {text}
        </Text>
      </View>
    </Touchable>
  );
};

const styles = StyleSheet.create({
  block: {
    flex: 1,
    minWidth: 110,
    minHeight: layoutMetrics.touchTarget,
    justifyContent: "center",
    // Small, so that the bar stays as high with two lines of text.
    paddingVertical: 2,
  },
  centred: { alignItems: "center" },
  text: { flexShrink: 1 },
  line: { flexDirection: "row", alignItems: "center", gap: 4 },
});
