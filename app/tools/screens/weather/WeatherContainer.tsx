/*
 * Draws the weather screen from what the store holds. The page reads the loading flag, the error
 * and the latest reading through one selector, and an error takes the place of the reading, even
 * of an earlier one that is still there. The chosen unit is state of the page: it goes down to the
 * conditions and the forecast, and the buttons at the foot change it from below. A crash while any
 * of this renders stops at the boundary around the page, whose reset leads back to the tools.
 */
import { useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { type AppTheme, ErrorState, Loader, Text, useDynamicStyleSheet } from "../../../components";
import { Page } from "../../../components/Page";
import { SegmentedButtonGroup } from "../../../components/SegmentedButtonGroup";
import { SUPPORT_EXTENSION, SUPPORT_NUMBER } from "../../../core/application/support";
import { t } from "../../../core/translator";
import { ErrorBoundary } from "../../../crash/ErrorBoundary";
import { useHistory } from "../../../router";
import { TOOLS_ROOT } from "../../../router/paths";
import { getWeather, selectWeather } from "../../state/weather";
import { getWeatherMessage, type WeatherErrorType } from "../../weather/errors";
import type { WeatherReading } from "../../weather/types";
import { CorrectWeatherButton } from "./CorrectWeatherButton";
import { CurrentConditions } from "./CurrentConditions";
import { Forecast } from "./Forecast";
import type { TempUnit } from "./temperature";

/** A crash report goes without the database, since the weather isn't stored there. */
export const WeatherContainer = () => {
  // Replaces the entry rather than pushing one, so that going back from the tools does not open
  // the crashed screen again.
  const history = useHistory();
  return (
    <ErrorBoundary disableDataDumps componentName="Weather" onReset={() => history.replace(TOOLS_ROOT)}>
      <WeatherPage />
    </ErrorBoundary>
  );
};

const WeatherPage = () => {
  // These are not exclusive: while loading is true and a reading is there, the loader and the old
  // reading are drawn together.
  const { loading, error, latestReading } = useSelector(selectWeather);
  // Kept here, so that the chosen unit survives the loading of the next reading.
  const [unit, setUnit] = useState<TempUnit | null>(null);
  return (
    <Page title={t("Weather")} parent={TOOLS_ROOT} scrolls={false}>
      {loading && (
        <Loader>
          <Text>{t("Loading Weather...")}</Text>
        </Loader>
      )}
      {error ? (
        <WeatherFailed error={error} />
      ) : (
        latestReading && <Weather reading={latestReading} chosenUnit={unit} chooseUnit={setUnit} />
      )}
    </Page>
  );
};

/**
 * ANDROID_NOT_SUPPORTED gets no retry, as asking again would not change the device. For other
 * errors the retry dispatches getWeather, and this view goes once the store no longer holds an
 * error.
 */
const WeatherFailed = ({ error }: { readonly error: WeatherErrorType }) => {
  const dispatch = useDispatch();
  return (
    <ErrorState
      header={t("Unable to load weather tool")}
      caption={`${getWeatherMessage(error)} ${t(
        "If this issue persists, please contact Customer Support at %{number} Ext. %{extension}.",
        { number: SUPPORT_NUMBER, extension: SUPPORT_EXTENSION },
      )}`}
      onRetry={error === "ANDROID_NOT_SUPPORTED" ? undefined : () => dispatch(getWeather())}
    />
  );
};

/**
 * The order counts twice: the buttons stand in it, and the active one is found by its index, so
 * "c" marks the second button.
 */
const UNITS: readonly TempUnit[] = ["f", "c"];

interface WeatherProps {
  readonly reading: WeatherReading;
  /** Null for the usual unit of the country. */
  readonly chosenUnit: TempUnit | null;
  readonly chooseUnit: (unit: TempUnit) => void;
}

const Weather = ({ reading, chosenUnit, chooseUnit }: WeatherProps) => {
  const styles = useDynamicStyleSheet(sheet);
  const { currentConditions, forecast, source } = reading;
  // A choice wins over the country. Without one, "US" gives "f" and another country, such as "CA",
  // gives "c".
  const unit = chosenUnit ?? (currentConditions.country === "US" ? "f" : "c");
  return (
    <ScrollView style={styles.page} contentContainerStyle={styles.content}>
      <CurrentConditions conditions={currentConditions} unit={unit} />
      <Forecast days={forecast} unit={unit} />
      <View style={styles.foot}>
        <View style={styles.source}>
          <Text variant="caption" style={styles.text}>
            {t("Weather Data by:")}
          </Text>
          <Text style={styles.text}>{source}</Text>
        </View>
        <SegmentedButtonGroup
          activeIndex={UNITS.indexOf(unit)}
          buttons={UNITS.map((one) => ({
            label: one === "f" ? "F°" : "C°",
            accessibilityLabel: one === "f" ? t("Fahrenheit") : t("Celsius"),
            // Stores a choice even if it equals the usual unit. After a press on "f" in the US, a
            // later reading from Canada stays in Fahrenheit.
            onPress: () => chooseUnit(one),
          }))}
          containerStyle={styles.units}
        />
      </View>
      <CorrectWeatherButton />
    </ScrollView>
  );
};

/**
 * The background is blue in the dark and the light theme alike, so the text is white in both
 * instead of following the theme.
 */
const sheet = ({ dark, colors }: AppTheme) =>
  StyleSheet.create({
    page: { backgroundColor: dark ? colors.blue300 : colors.blue700 },
    content: { flexGrow: 1 },
    text: { color: colors.white1 },
    foot: { minHeight: 60, flexDirection: "row", alignItems: "center", gap: 16, padding: 16 },
    source: { flex: 1 },
    units: { width: 150 },
  });
