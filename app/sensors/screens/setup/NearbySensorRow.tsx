/*
 * Draws one list entry for a sensor without a name, and hands the shortened id to onPick when it
 * is tapped. The strength from getSignalStrength selects both the icon and the wording, so the two
 * agree.
 */
import { Icon, ListItem, useAppTheme } from "../../../components";
import { t } from "../../../core/translator";
import { trimPaddedZeros } from "../../devices";
import { getReadingTypeText, getSignalStrengthText } from "../../readingTexts";
import { getSignalStrength, type NearbySensor } from "./nearbySensors";

/**
 * The keys are the strengths that getSignalStrength returns. An RSSI of -75 gives 2, and so
 * "FAIR".
 */
const SIGNALS = {
  1: { icon: "signal-cellular-1", text: "POOR" },
  2: { icon: "signal-cellular-2", text: "FAIR" },
  3: { icon: "signal-cellular-3", text: "GOOD" },
} as const;

interface Props {
  readonly sensor: NearbySensor;
  readonly onPick: (hardwareId: string) => void;
}

/** A sensor that a gateway hears, and how strong its signal is. */
export const NearbySensorRow = ({ sensor, onPick }: Props) => {
  const { colors } = useAppTheme();
  const hardwareId = trimPaddedZeros(sensor.userReadableId ?? "");
  const strength = getSignalStrength(sensor);
  // Null when there is no RSSI reading: the row then has the outline icon and no description.
  const signal = strength && SIGNALS[strength];
  return (
    <ListItem
      title={hardwareId}
      description={
        signal
          ? t("%{measured}: %{value}", {
              measured: getReadingTypeText().RSSI ?? "",
              value: getSignalStrengthText()[signal.text] ?? "",
            })
          : undefined
      }
      right={
        <Icon name={signal ? signal.icon : "signal-cellular-outline"} size={24} color={colors.textMuted} />
      }
      onPress={() => onPick(hardwareId)}
    />
  );
};
