import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { Surface, Text, layoutMetrics, useAppTheme } from "../../components";
import { ONE_MINUTE_IN_SECONDS } from "../../core/time";
import { t } from "../../core/translator";
import { clock } from "../../platform/clock";
import { Drawing } from "../../platform/drawing";
import {
  type MemorySample,
  requestRefreshMemoryUsage,
  selectSystemMemoryUsage,
  selectSystemMemoryUsageHistory,
} from "../../state/system";
import { smoothLine } from "./smoothLine";

const SECOND = 1000;
const MINUTE = ONE_MINUTE_IN_SECONDS * SECOND;

/** The longer somebody looks at the card, the less often memory is measured. */
export const getRefreshInterval = (age: number): number => {
  if (age < MINUTE) return 5 * SECOND;
  if (age < 10 * MINUTE) return 30 * SECOND;
  return age < 60 * MINUTE ? 5 * MINUTE : 10 * MINUTE;
};

const useRefresh = (): void => {
  const dispatch = useDispatch();
  useEffect(() => {
    const start = clock.now();
    let timer = clock.setTimeout(refresh, 0);
    function refresh() {
      dispatch(requestRefreshMemoryUsage());
      timer = clock.setTimeout(refresh, getRefreshInterval(clock.now() - start));
    }
    return () => clock.clearTimeout(timer);
  }, [dispatch]);
};

/** Shows the application's use of memory since its start. */
export const MemoryUsageCard = () => {
  useRefresh();
  const usage = useSelector(selectSystemMemoryUsage);
  const history = useSelector(selectSystemMemoryUsageHistory);
  return (
    <Surface style={styles.card}>
      {usage ? (
        <>
          <Chart history={history} />
          <Text variant="caption">
            {t("%{used} MB / %{total} MB USED (%{percentage}%)", {
              used: Math.round(usage.used),
              total: Math.round(usage.total),
              percentage: Math.round((usage.used * 100) / usage.total),
            })}
          </Text>
        </>
      ) : (
        <Text>{t("No memory usage data")}</Text>
      )}
    </Surface>
  );
};

const Chart = ({ history }: { readonly history: readonly MemorySample[] }) => {
  const { colors } = useAppTheme();
  const [size, setSize] = useState({ width: 0, height: 0 });
  const points = history.map(({ timestamp, used }) => [timestamp, used] as const);
  return (
    <View
      style={styles.chart}
      onLayout={({ nativeEvent }) => size.width === 0 && setSize(nativeEvent.layout)}
    >
      {size.width > 0 && (
        <Drawing strokes={[smoothLine(points, size)]} color={colors.primary} lineWidth={2} />
      )}
    </View>
  );
};

const styles = StyleSheet.create({
  card: { padding: layoutMetrics.padding.md, gap: layoutMetrics.margin.sm },
  chart: { height: 120 },
});
