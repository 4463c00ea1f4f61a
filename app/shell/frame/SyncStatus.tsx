import { StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import {
  Icon,
  Text,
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

/** Where one is, and whether everything has reached the server. It leads to the device's other locations. */
export const SyncStatus = () => {
  const { showPortal } = usePromisePortal();
  const { colors } = useAppTheme();
  const { isMobile } = useDimensions();
  const locationName = useSelector(selectLocationName) ?? "";
  const syncInfo = useSelector(syncInfoSelector);
  const { text, isProblem } = getSyncStatus(syncInfo, isMobile);
  const isSyncing = syncInfo.syncingUp || syncInfo.syncingDown;
  const color = isProblem ? colors.error : colors.textMuted;
  // Loaded here and not by the screen, which React would hold back for 300 ms.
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
        <Text variant="caption" numberOfLines={2} style={[styles.text, { color }]}>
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
    // With two lines of status the bar stays as high as it is.
    paddingVertical: 2,
  },
  centred: { alignItems: "center" },
  text: { flexShrink: 1 },
  line: { flexDirection: "row", alignItems: "center", gap: 4 },
});
