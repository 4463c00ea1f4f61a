/*
 * Draws one gateway as a list row by handing an icon, a spinner and the texts to DeviceRow. The
 * lasting events decide the looks: a DISCONNECT among them changes the icon and adds a line, and
 * their alert types pick the colour of name and time. A null authTimestamp means still connecting,
 * which shows the spinner and replaces the time.
 */
import { Text, useAppTheme } from "../../../components";
import { Spinner } from "../../../components/Spinner";
import { isLasting } from "../../../core/sensorAlerts";
import { fromSeconds, inTextLanguage } from "../../../core/time";
import { t } from "../../../core/translator";
import { DeviceRow } from "./DeviceRow";
import type { Gateway } from "./records";
import { StateIcon } from "./StateIcon";

interface Props {
  readonly gateway: Gateway;
  readonly onPress: () => void;
}

export const GatewayRow = ({ gateway: { name, authTimestamp, scenarioEvents }, onPress }: Props) => {
  const { colors } = useAppTheme();
  const events = (scenarioEvents ?? []).filter(isLasting);
  const isDisconnected = events.some(({ readingType }) => readingType === "DISCONNECT");
  // The order of the checks sets the precedence: with one WARNING and one ALERT the result is the
  // error colour. Events of neither type give the plain text colour, and no lasting events the
  // muted one.
  const getColor = () => {
    if (events.length === 0) return colors.textMuted;
    if (events.some(({ alertType }) => alertType === "ALERT")) return colors.error;
    return events.some(({ alertType }) => alertType === "WARNING") ? colors.yellow800 : colors.text;
  };
  const color = getColor();
  return (
    <DeviceRow
      left={
        isDisconnected ? (
          <StateIcon name="router-wireless-off" state="warning" />
        ) : (
          <StateIcon name="router-wireless" state="normal" />
        )
      }
      right={authTimestamp == null && <Spinner size="small" color={colors.textMuted} />}
      onPress={onPress}
    >
      <Text variant="subtitle1" numberOfLines={2} style={{ color }}>
        {name}
      </Text>
      <Text variant="body2" style={{ color }}>
        {authTimestamp == null
          ? t("Connecting...")
          : inTextLanguage(fromSeconds(authTimestamp)).format("h:mm A, MMM D")}
      </Text>
      {isDisconnected && (
        <Text variant="body2" style={{ color: colors.textMuted }}>
          {t("Disconnected")}
        </Text>
      )}
    </DeviceRow>
  );
};
