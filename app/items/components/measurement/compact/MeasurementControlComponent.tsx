/*
 * Draws the compact control of a measured item: its flags, its buttons and a caption below them. A
 * saved value takes the place of the source buttons and becomes a single button, while an item
 * with neither value nor sources gets a lock. It keeps no state and decides nothing about
 * recording, since presses, disabled sources and the sensor's reading all come in as functions
 * from the parent.
 */
import { StyleSheet, View } from "react-native";
import { Text } from "../../../../components";
import { useAppTheme } from "../../../../components/theme";
import { t } from "../../../../core/translator";
import {
  getUnitDisplayName,
  MEASUREMENT_CONTROL,
  type MeasurementSource,
} from "../../../../listEngine/measurement";
import { Flags } from "../../itemParts/Flags";
import { ListItemButton } from "../../itemParts/ListItemButton";
import { getSourceIcon, getSourceName } from "../measurementControlOptions";
import type { MeasurementItem } from "../types";

const { SENSOR } = MEASUREMENT_CONTROL;

interface Props {
  readonly itemResult: Pick<MeasurementItem, "itemResultHasItemFlags">;
  readonly promptText: string;
  /** The saved value, or an empty text. */
  readonly measurement: string;
  /** The sources that the item allows, in the order of their buttons. */
  readonly measurementOptions: readonly MeasurementSource[];
  /**
   * Called while rendering, once for each source button. The function it returns is what the press
   * runs.
   */
  readonly onPress: (source: MeasurementSource) => () => void;
  /** Called by the button that shows the value. */
  readonly onInputPress: () => void;
  /** The source of the value. */
  readonly selectedInput: MeasurementSource;
  readonly unitName: string | null | undefined;
  readonly isDisabled: (source: MeasurementSource) => boolean;
  readonly isSaving?: boolean;
  /**
   * Undefined means that there is no reading to use, and the caption then says that the sensor is
   * unavailable.
   */
  readonly getLastSensorReading: () => string | undefined;
}

/** The value of an item. As long as there is none, one button for each source. */
export const MeasurementControlComponent = ({ itemResult, ...props }: Props) => {
  const caption = getCaption(props);
  return (
    <View style={styles.column}>
      <View style={styles.row}>
        <Flags flagsToDisplay={itemResult.itemResultHasItemFlags} />
        <Buttons {...props} />
      </View>
      {caption !== "" && <Text style={styles.caption}>{caption}</Text>}
    </View>
  );
};

/**
 * The caption does not depend on the value alone: an item whose source is the sensor shows the
 * live reading also below a saved value, as long as the sensor is still allowed. An empty result
 * leaves the line out.
 */
const getCaption = ({
  measurement,
  measurementOptions,
  selectedInput,
  getLastSensorReading,
}: Omit<Props, "itemResult">): string => {
  // Has to come first, since without any options the next check would return an empty caption.
  if (measurement === "" && measurementOptions.length === 0) return t("Admin Only");
  if (selectedInput !== SENSOR || !measurementOptions.includes(SENSOR)) return "";
  const reading = getLastSensorReading();
  return reading === undefined ? t("Sensor Unavailable") : t("Sensor: %{reading}", { reading });
};

const Buttons = ({
  promptText,
  measurement,
  measurementOptions,
  onPress,
  onInputPress,
  selectedInput,
  unitName,
  isDisabled,
  isSaving,
}: Omit<Props, "itemResult">) => {
  const { colors } = useAppTheme();
  if (measurement !== "") {
    // "140" and "°F" give "140 °F". The trim takes away the space that an empty unit name would
    // leave.
    const label = `${measurement} ${getUnitDisplayName(unitName)}`.trim();
    // A disabled value loses its outline but keeps the normal icon of its source, unlike the
    // source buttons further down.
    const disabled = isDisabled(selectedInput);
    // An array, so that by its key the pressed button stays the same one and keeps the focus.
    return [
      <ListItemButton
        key={selectedInput}
        label={label}
        accessibilityLabel={`${promptText} ${label}`}
        aria-busy={isSaving}
        leadingIcon={getSourceIcon(selectedInput, false)}
        color={colors.primary}
        outlined={!disabled}
        disabled={disabled}
        onPress={onInputPress}
      />,
    ];
  }
  // Says by its icon and spoken label what the caption says in words, and cannot be pressed.
  if (measurementOptions.length === 0)
    return (
      <ListItemButton
        accessibilityLabel={`${promptText} ${t("Admin Only")}`}
        leadingIcon="lock"
        color={colors.primary}
        outlined
        disabled
      />
    );
  return measurementOptions.map((source) => (
    <ListItemButton
      key={source}
      accessibilityLabel={`${promptText} ${getSourceName(source)}`}
      aria-busy={isSaving}
      leadingIcon={getSourceIcon(source, isDisabled(source))}
      color={colors.primary}
      outlined
      disabled={isDisabled(source)}
      onPress={onPress(source)}
    />
  ));
};

const styles = StyleSheet.create({
  column: { gap: 4 },
  row: { flexDirection: "row", justifyContent: "flex-end", gap: 8 },
  caption: { textAlign: "right" },
});
