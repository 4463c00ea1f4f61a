/*
 * Draws the printer from plain views, with no image files. The status decides three things:
 * whether the lid is tilted, the colour of the light, and whether a label hangs out of the slot.
 * The two status lists hold the exceptions, and a status in neither of them gets a label and a lit
 * light. The drawing is hidden from screen readers, so the status has to be given in words
 * elsewhere.
 */
import { StyleSheet, View } from "react-native";
import { Text, useAppTheme } from "../../../components";
import { PrinterStatus } from "../../../peripherals/printers/PrinterStatus";

const WITHOUT_LIGHT: readonly PrinterStatus[] = [PrinterStatus.CONNECTION_ERROR, PrinterStatus.UNKNOWN];
/**
 * Includes the statuses without a light, so a printer whose light is off never shows a label. A
 * rebooting printer has no label but keeps its light, in the error colour.
 */
const WITHOUT_LABEL: readonly PrinterStatus[] = [
  ...WITHOUT_LIGHT,
  PrinterStatus.PAPER_OUT,
  PrinterStatus.PRINTER_LID_OPEN,
  PrinterStatus.REBOOTING,
  PrinterStatus.UPDATING_FIRMWARE,
];

/** Draws a label printer from the front, in its present state. */
export const PrinterPicture = ({ status }: { readonly status: PrinterStatus }) => {
  const { colors } = useAppTheme();
  const light = status === PrinterStatus.READY ? colors.green500 : colors.error;
  const line = { borderColor: colors.border };
  return (
    <View aria-hidden style={styles.picture}>
      <View
        style={[
          styles.lid,
          line,
          { backgroundColor: colors.gray200 },
          status === PrinterStatus.PRINTER_LID_OPEN && styles.open,
        ]}
      />
      <View style={[styles.body, line, { backgroundColor: colors.gray100 }]}>
        <View style={[styles.slot, { backgroundColor: colors.border }]} />
        <View
          style={[styles.light, { backgroundColor: WITHOUT_LIGHT.includes(status) ? colors.border : light }]}
        />
      </View>
      {!WITHOUT_LABEL.includes(status) && (
        <View style={[styles.label, line]}>
          <Text variant="caption" style={styles.text}>
            Kevra
          </Text>
        </View>
      )}
    </View>
  );
};

/**
 * The lid (56) and the body (88) end at 144. The label's margin of -68 lifts its top to 76, inside
 * the slot, which spans 74 to 80, so it seems to come out of there. Change these heights together.
 */
const styles = StyleSheet.create({
  picture: { width: 200, height: 200, alignItems: "center" },
  lid: {
    width: 168,
    height: 56,
    borderWidth: 2,
    borderBottomWidth: 0,
    borderTopLeftRadius: 28,
    borderTopRightRadius: 28,
  },
  open: { borderBottomWidth: 2, transformOrigin: "left bottom", transform: [{ rotate: "-30deg" }] },
  body: { width: 184, height: 88, alignItems: "center", borderWidth: 2, borderRadius: 12 },
  slot: { width: 120, height: 6, marginTop: 16, borderRadius: 3 },
  light: { position: "absolute", right: 16, bottom: 16, width: 10, height: 10, borderRadius: 5 },
  label: {
    width: 108,
    height: 64,
    marginTop: -68,
    alignItems: "center",
    justifyContent: "center",
    borderWidth: 1,
    backgroundColor: "#FFFFFF",
  },
  text: { color: "#000000" },
});
