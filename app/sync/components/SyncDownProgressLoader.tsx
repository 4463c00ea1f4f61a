/*
 * Reads the sync state from the store and reacts in two effects. The first runs on mount, clears
 * the stored wish to wait and dispatches syncManual. The second watches syncingDown and, when a
 * download ends while the screen is covered, opens the route and lifts the cover.
 */
import { useEffect, useRef } from "react";
import { StyleSheet, View } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { Heading, useAppTheme } from "../../components";
import { Layer } from "../../components/portal/Layer";
import { ProgressBar } from "../../components/ProgressBar";
import { onError } from "../../core/logging";
import { STORAGE_KEY } from "../../core/storageKeys";
import { t } from "../../core/translator";
import { keyValue } from "../../platform/keyValue";
import { useHistory } from "../../router";
import { setSyncDownScreenState, syncInfoSelector, syncManual } from "../../state/syncInfo";

/**
 * Asks for a sync whenever the application comes to the foreground. After some starts it also covers the screen until
 * the server's rows have come, and then opens the route for which the person came.
 */
export const SyncDownProgressLoader = () => {
  const dispatch = useDispatch();
  const history = useHistory();
  const { colors } = useAppTheme();
  const { syncingDown, syncDownScreenState } = useSelector(syncInfoSelector);
  const { visible, routeToNavigate } = syncDownScreenState;
  // The value at the effect's previous run. It begins with the present one, so that mounting never
  // looks like the end of a download.
  const wasSyncingDown = useRef(syncingDown);

  useEffect(() => {
    // A failed write is only reported and doesn't hold up the sync.
    keyValue
      .set(STORAGE_KEY.WAIT_FOR_SYNC_DOWN_AFTER_START_UP, "false")
      .catch((error: unknown) => onError("WAIT_FOR_SYNC_DOWN_NOT_STORED", error));
    dispatch(syncManual());
  }, [dispatch]);

  useEffect(() => {
    // Only the step from true to false counts. A cover that is shown before the download has begun
    // therefore stays.
    if (wasSyncingDown.current && !syncingDown && visible) {
      history.push(routeToNavigate);
      dispatch(setSyncDownScreenState(false));
    }
    // Must follow the comparison above, which would otherwise never see a difference.
    wasSyncingDown.current = syncingDown;
  }, [syncingDown, visible, routeToNavigate, history, dispatch]);

  if (!visible) return null;
  const title = t("Sync in progress");
  return (
    <Layer
      accessibilityLabel={title}
      shadeStyle={{ backgroundColor: colors.background }}
      style={styles.layer}
    >
      <View style={styles.bar}>
        <ProgressBar accessibilityLabel={title} />
      </View>
      <Heading>{title}</Heading>
    </Layer>
  );
};

const styles = StyleSheet.create({
  layer: { alignItems: "center", justifyContent: "center" },
  bar: { width: 304, marginBottom: 20 },
});
