/*
 * Shows one type of a sensor's readings over a range of time. The chosen type and range, together
 * with the simulation, decide what useSensorReadings asks for; its averages become points in the
 * person's temperature scale, and the alert rules become lines in the same scale. GraphContainer
 * gets both along with the rest of the answer. The type, the table switch and the range live in
 * this component's state, so they start afresh when it is mounted again.
 */
import { useEffect, useMemo, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import {
  IconButton,
  type IconName,
  Text,
  useAppTheme,
  useDimensions,
  usePromisePortal,
} from "../../../../components";
import { SegmentedButtonGroup } from "../../../../components/SegmentedButtonGroup";
import { fromSeconds, inTextLanguage } from "../../../../core/time";
import { t } from "../../../../core/translator";
import { selectFeatureToggleEnabled } from "../../../../state/featureToggles";
import { loadSettings } from "../../../../state/settings/companySettings";
import { DetailsSection } from "../../../components/DetailsSection";
import type { TemperatureScale } from "../../../constants";
import { getReadingTypeText } from "../../../readingTexts";
import { getWatchedType, isSimulationOn } from "../../../simulation";
import { getUnitForReadingType } from "../../../units";
import { CustomRangeDialog } from "./CustomRangeDialog";
import { GraphContainer } from "./GraphContainer";
import { createScenarioLines, formatReadings, type GraphedRule, isMeasured } from "./points";
import { formatPointTime, getPresets, type Range } from "./ranges";
import { useSensorReadings } from "./useSensorReadings";

interface Props {
  /** The id in the database. */
  readonly sensorId: string;
  /** The newest reading of each type. */
  readonly readings: readonly {
    readonly type?: string | null;
    readonly readingTimestamp?: number | null;
  }[];
  readonly scenarios: readonly GraphedRule[];
  readonly simulation: string | null | undefined;
  readonly temperatureScale: TemperatureScale;
}

type ShownType = "TEMPERATURE" | "HUMIDITY" | "BATTERY";
const ICONS: Readonly<Record<ShownType, IconName>> = {
  TEMPERATURE: "thermometer",
  HUMIDITY: "water",
  BATTERY: "battery-high",
};

/**
 * Meant for ranges with a fixed end, such as those from the dialog: a missing end would count as
 * 0, the start of 1970.
 */
const formatDays = ({ duration, endDate = 0 }: Range): string =>
  [endDate - duration, endDate].map((time) => inTextLanguage(fromSeconds(time)).format("ll")).join(" - ");

/** The readings of a sensor over time, as a graph or a table. */
export const Graph = ({ sensorId, readings, scenarios, simulation, temperatureScale }: Props) => {
  const { colors } = useAppTheme();
  const { isSmallDevice } = useDimensions();
  const { showPortalAsync } = usePromisePortal();
  const dispatch = useDispatch();
  // Loads the time zone, which requests for readings name.
  useEffect(() => void dispatch(loadSettings()), [dispatch]);

  const [shownType, setShownType] = useState<ShownType>("TEMPERATURE");
  const [isTable, setIsTable] = useState(false);
  const [presetAt, setPresetAt] = useState(0);
  // While this is set it wins over the preset, whose position is kept.
  const [customRange, setCustomRange] = useState<Range | null>(null);
  const presets = getPresets();
  const range = customRange ?? (presets[presetAt] ?? presets[0]).range;

  const hasHumidity = readings.some(({ type }) => type === "HUMIDITY");
  const showsBattery = useSelector(selectFeatureToggleEnabled("SENSORS_SHOW_BATTERY_GRAPH_MOBILE"));
  const types: readonly ShownType[] = [
    "TEMPERATURE",
    ...(hasHumidity ? (["HUMIDITY"] as const) : []),
    ...(showsBattery ? (["BATTERY"] as const) : []),
  ];
  // Goes round the available types: temperature, humidity, battery and back to temperature. A type
  // that is no longer available has the position -1, so the next one is the first, temperature.
  const nextType = types[types.indexOf(shownType) + 1] ?? "TEMPERATURE";
  const simulates = isSimulationOn(simulation);
  const getTitle = (type: ShownType): string =>
    getReadingTypeText()[type === "TEMPERATURE" && simulates ? "FOOD_SIMULATION" : type] ?? "";

  // A simulating sensor shows the food's temperature in place of the air's. The buttons still know
  // this as TEMPERATURE, so shownType and readingType must not be mixed up: requests, units and
  // lines need the latter.
  const readingType = shownType === "TEMPERATURE" && simulates ? "TEMPERATURE_SIMULATED" : shownType;
  // Undefined when the sensor has no reading of this type yet.
  const newest = readings.find(({ type }) => type === readingType)?.readingTimestamp;
  // The newest time is passed on for a range that runs until now, where a new reading has to load
  // the graph again. A range with a fixed end gets undefined, so new readings don't disturb it.
  const { readings: averages, ...answer } = useSensorReadings(
    { sensorId, readingType, range },
    range.endDate === undefined ? newest : undefined,
  );
  // Stays undefined until there are averages, which is different from an empty list. Memoized
  // because Chart computes its layout again whenever it gets another array.
  const points = useMemo(
    () => averages && formatReadings(averages, readingType, temperatureScale),
    [averages, readingType, temperatureScale],
  );
  // Each rule is first moved to the type that is really watched with this simulation, and then
  // compared with the type on show. Without that step, a rule on food would have no line on a
  // sensor that measures just the air.
  const lines = useMemo(
    () =>
      createScenarioLines(
        scenarios.map((rule) => ({ ...rule, readingType: getWatchedType(rule.readingType, simulation) })),
        readingType,
        temperatureScale,
      ),
    [scenarios, simulation, readingType, temperatureScale],
  );
  const unit = getUnitForReadingType(readingType, temperatureScale);
  const formatTime = (time: number) => formatPointTime(time, range);
  // The last step can be without a reading, so the last measured one is taken: of 4, 5, 10 and
  // null that is 10.
  const latest = points?.findLast(isMeasured);

  const chooseDays = async () => {
    // There is no data when the dialog was cancelled, and the range then stays as it is.
    const { data } = await showPortalAsync(CustomRangeDialog, { range });
    if (data) setCustomRange(data);
  };
  return (
    <DetailsSection
      title={getTitle(shownType)}
      actions={
        <>
          <IconButton
            iconName="table"
            accessibilityLabel={t("Show as a table")}
            aria-pressed={isTable}
            activated={isTable}
            activatedBgColor={colors.blue50}
            onPress={() => setIsTable(!isTable)}
          />
          <IconButton
            iconName={ICONS[nextType]}
            accessibilityLabel={t("Show %{name}", { name: getTitle(nextType) })}
            disabled={types.length === 1}
            disabledTransparency={false}
            onPress={() => setShownType(nextType)}
          />
        </>
      }
    >
      <View>
        {customRange && <Text variant="body2">{formatDays(customRange)}</Text>}
        <Text style={[styles.latest, { color: colors.textMuted }]}>
          {latest && `${Number(latest.value.toFixed(2))}${unit} ${formatTime(latest.time)}`}
        </Text>
      </View>
      <GraphContainer
        {...answer}
        title={getTitle(shownType)}
        points={points}
        lines={lines}
        unit={unit}
        formatTime={formatTime}
        isTable={isTable}
      />
      <SegmentedButtonGroup
        activeIndex={customRange ? presets.length : presetAt}
        buttons={[
          ...presets.map(({ label, shortLabel }, at) => ({
            label: isSmallDevice ? shortLabel : label,
            accessibilityLabel: label,
            onPress() {
              // Has to be cleared too, or the custom range would go on hiding the preset that was
              // just pressed.
              setCustomRange(null);
              setPresetAt(at);
            },
          })),
          {
            label: isSmallDevice ? t("Dates") : t("Custom"),
            accessibilityLabel: t("Custom Date Range"),
            onPress: () => void chooseDays(),
          },
        ]}
      />
    </DetailsSection>
  );
};

/** Keeps the height while readings are loading. */
const styles = StyleSheet.create({ latest: { minHeight: 24 } });
