/*
 * Registers a sandbox entry that renders one label card whose props come from live controls. Each
 * control hook returns the current value of its control, and the component hands these values to
 * LabelCard, turning two of the switches into absent values. Pressing the card only brings up a
 * brief snackbar message.
 */
import { StyleSheet, View } from "react-native";
import { lightTheme } from "../../../components";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { LabelCard, type LabelCardSize } from "../../../labels/components/card/LabelCard";
import { PrinterStatus } from "../../../peripherals/printers/PrinterStatus";
import { useBoolean, useColor, useNumber, useSelect, useText } from "../declarations";
import { PICTURE } from "../samples/pictures";
import type { SandboxEntry } from "../types";

const STATUSES = [
  { label: "Ready", value: PrinterStatus.READY },
  { label: "Connection Error", value: PrinterStatus.CONNECTION_ERROR },
  { label: "Paper Out", value: PrinterStatus.PAPER_OUT },
  { label: "Partial Format", value: PrinterStatus.PARTIAL_FORMAT },
  { label: "Printer Buffer Full", value: PrinterStatus.PRINTER_BUFFER_FULL },
  { label: "Printer Lid Open", value: PrinterStatus.PRINTER_LID_OPEN },
  { label: "Printer Paused", value: PrinterStatus.PRINTER_PAUSED },
  { label: "Rebooting", value: PrinterStatus.REBOOTING },
  { label: "Unknown", value: PrinterStatus.UNKNOWN },
  { label: "Updating Firmware", value: PrinterStatus.UPDATING_FIRMWARE },
];

/**
 * Read from the light theme when the module loads, outside any component, so no theme hook is
 * involved.
 */
const { blue500, green500, yellow500 } = lightTheme.colors;
/** The same in both themes, since companies choose them. */
const CATEGORY_COLORS = Object.entries({
  blue: blue500,
  red: "#E10600",
  green: green500,
  yellow: yellow500,
}).map(([label, displayColor]) => ({ label, value: displayColor.slice(1), displayColor }));

/**
 * The type is written out because the values would otherwise widen to string and no longer fit the
 * labelCardSize prop.
 */
const SIZES: readonly { readonly label: string; readonly value: LabelCardSize }[] = [
  { label: "Small", value: "small" },
  { label: "Large", value: "large" },
];

/**
 * Curried: calling it with a message only builds a press handler, and the snackbar appears when
 * that handler runs.
 */
const tell = (message: string) => () => SnackbarManager.show(message, { duration: 1000 });

/**
 * The hooks all run before the JSX and none depends on a switch, so their order never changes.
 * With Empty State on, imageUri is null whatever the URI control holds; with Show Label Size off,
 * labelSize is undefined.
 */
const LabelCardSandbox = () => {
  const text = useText("Name", "My Label");
  const labelSize = useText("Label Size", "1x1");
  // The width includes the page's padding of 16 on both sides, so the default leaves 183 - 32 =
  // 151 for the card.
  const width = useNumber("Container width", 183);
  const imageUri = useText("URI", PICTURE);
  const isEmpty = useBoolean("Empty State", false);
  const isBatchLabel = useBoolean("Label Batch", true);
  const requiresInput = useBoolean("At Print Time", true);
  const showsSize = useBoolean("Show Label Size", true);
  const printerStatus = useSelect("Printer Status", PrinterStatus.READY, STATUSES);
  // The default loses its first character because the options' values are cut the same way: red
  // has the value E10600 while its displayColor stays #E10600. An uncut default would equal none
  // of the values.
  const categoryColor = useColor("Category color", blue500.slice(1), CATEGORY_COLORS);
  const labelCardSize = useSelect("Label Card Size", "small", SIZES);
  return (
    <View style={[styles.page, { width }]}>
      <LabelCard
        text={text}
        labelSize={showsSize ? labelSize : undefined}
        imageUri={isEmpty ? null : imageUri}
        isBatchLabel={isBatchLabel}
        requiresInput={requiresInput}
        printerStatus={printerStatus}
        categoryColor={categoryColor}
        labelCardSize={labelCardSize}
        onPress={tell("Pressed")}
        onLongPress={tell("Long Pressed")}
      />
    </View>
  );
};

const styles = StyleSheet.create({ page: { minHeight: 150, padding: 16 } });

const labelCard: SandboxEntry = { name: "Label Card", components: { "Label card": LabelCardSandbox } };

export default labelCard;
