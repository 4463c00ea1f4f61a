/*
 * Shows the current weather as an icon in the top bar, taken from the latest reading in the store.
 * With tools on offer a tap opens the forecast; without them the icon stays visible but can't be
 * pressed. The description of the sky is read out as the label, while the first keyword picks the
 * icon.
 */
import { useSelector } from "react-redux";
import { layoutMetrics, Touchable, useAppTheme } from "../../components";
import { t } from "../../core/translator";
import { useHistory } from "../../router";
import { selectShouldShowTools } from "../../state/settings/selectors";
import { WEATHER_PATH } from "../paths";
import { selectWeather } from "../state/weather";
import { describeSky } from "../weather/describeSky";
import { WeatherIcon } from "./WeatherIcon";

/** Shows nothing until the weather is known. */
export const TopBarWeather = () => {
  const history = useHistory();
  const { colors } = useAppTheme();
  const conditions = useSelector(selectWeather).latestReading?.currentConditions;
  // The forecast is among the tools, which employees' own devices don't have.
  const hasForecast = useSelector(selectShouldShowTools);
  // Covers both a missing reading and one without keywords, so conditionKeywords[0] below exists.
  // It has to stay after the hooks, which must run in the same order on each render.
  if (!conditions?.conditionKeywords.length) return null;
  return (
    <Touchable
      aria-label={t("Weather: %{condition}", { condition: describeSky(conditions.conditionDescription) })}
      disabled={!hasForecast}
      onPress={() => history.push(WEATHER_PATH)}
      style={{
        width: layoutMetrics.touchTarget,
        height: layoutMetrics.touchTarget,
        alignItems: "center",
        justifyContent: "center",
      }}
    >
      <WeatherIcon condition={conditions.conditionKeywords[0]} size={28} color={colors.textMuted} />
    </Touchable>
  );
};
