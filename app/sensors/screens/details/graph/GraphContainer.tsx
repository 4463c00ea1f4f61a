/*
 * Fills the space of a sensor's graph with whichever view fits the readings. The outer view
 * reports its width through onLayout, the state keeps it, and the chart is drawn for that width
 * and the chosen height. A failure comes before an empty range, and both come before the choice of
 * table or chart. The cover needs isLoading besides the content, since points is null both during
 * loading and after a failure.
 */
import { type ReactNode, useState } from "react";
import { StyleSheet, View } from "react-native";
import { Button, Text, useDimensions } from "../../../../components";
import { LoadingLogger } from "../../../../components/LoadingLogger";
import { checkIsMobile } from "../../../../components/theme/isMobile";
import { t } from "../../../../core/translator";
import { SensorsLoadingCover } from "../../../components/SensorsLoadingCover";
import { LOG_INDICES } from "../../../constants";
import { Chart } from "./Chart";
import { isMeasured, type ShownReadings } from "./points";
import { ReadingsTable } from "./ReadingsTable";

interface Props extends ShownReadings {
  readonly isLoading: boolean;
  readonly retry: () => void;
  readonly isTable: boolean;
}

/** The graph, the table, or a sign that readings are loading. All have the same height, so that nothing below moves. */
export const GraphContainer = ({ isLoading, retry, isTable, points, ...shown }: Props) => {
  const window = useDimensions();
  // Stays zero until the first layout is reported, and the chart isn't drawn before that.
  const [width, setWidth] = useState(0);
  // The shorter side decides, so turning the device keeps the height: 390 by 844 and 844 by 390
  // both check 390.
  const height = checkIsMobile(Math.min(window.width, window.height)) ? 240 : 320;
  const draw = () => {
    if (!points)
      return (
        <Message text={t("Sorry! An error has occurred.")}>
          <Button asLink onPress={retry}>
            {t("Retry")}
          </Button>
        </Message>
      );
    // Catches an empty list as well as one of silent steps only, such as [{ time: 10, value: null
    // }]. Without a measured value and without lines, getGraphDomain would take its lowest and
    // highest from nothing and return infinite limits.
    if (!points.some(isMeasured)) return <Message text={t("No data in range")} />;
    if (isTable) return <ReadingsTable {...shown} points={points} />;
    return width > 0 && <Chart {...shown} points={points} width={width} height={height} />;
  };
  return (
    <LoadingLogger loggerName="logSensors" signature={LOG_INDICES.SENSOR_DETAILS_GRAPH} isLoading={isLoading}>
      <View onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)} style={{ height }}>
        <SensorsLoadingCover isLoading={isLoading}>{draw()}</SensorsLoadingCover>
      </View>
    </LoadingLogger>
  );
};

const Message = ({ text, children }: { readonly text: string; readonly children?: ReactNode }) => (
  <View style={styles.message}>
    <Text>{text}</Text>
    {children}
  </View>
);

const styles = StyleSheet.create({
  message: { flex: 1, alignItems: "center", justifyContent: "center", gap: 8 },
});
