import { StyleSheet, View } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { selectLocationName } from "../../auth/state/deviceAuth";
import { Icon, Text, Touchable, layoutMetrics, useAppTheme, useDimensions } from "../../components";
import { t } from "../../core/translator";
import { syncManual } from "../../sync/state/actions";
import { getSyncStatus } from "../../sync/state/statusText";
import { syncInfoSelector } from "../../sync/state/syncInfo";

/** Where one is, and whether everything has reached the server. A press sends and fetches at once. */
export const SyncStatus = () => {
  const dispatch = useDispatch();
  const { colors } = useAppTheme();
  const { isMobile } = useDimensions();
  const locationName = useSelector(selectLocationName) ?? "";
  const syncInfo = useSelector(syncInfoSelector);
  const { text, isProblem } = getSyncStatus(syncInfo, isMobile);
  const isSyncing = syncInfo.syncingUp || syncInfo.syncingDown;
  const color = isProblem ? colors.error : colors.textMuted;
  return (
    <Touchable
      aria-label={t("%{locationName}. %{status}. Sync now", { locationName, status: text })}
      activeOpacity={0.9}
      onPress={() => dispatch(syncManual())}
      style={[styles.block, !isMobile && styles.centred]}
    >
      <Text variant="subtitle1" numberOfLines={1}>
        {locationName}
      </Text>
      <View style={styles.line}>
        <Icon
          name={isProblem ? "cloud-off-outline" : isSyncing ? "cloud-sync-outline" : "cloud-check-outline"}
          size={16}
          color={color}
        />
        <Text variant="caption" numberOfLines={2} style={{ color }}>
          {text}
        </Text>
      </View>
    </Touchable>
  );
};

const styles = StyleSheet.create({
  block: { flex: 1, minWidth: 0, minHeight: layoutMetrics.touchTarget, justifyContent: "center" },
  centred: { alignItems: "center" },
  line: { flexDirection: "row", alignItems: "center", gap: 4 },
});
