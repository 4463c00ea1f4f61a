/*
 * Draws one device of the list, with two separate targets for a press. The wide part shows the
 * status icon, the name and a line of details, and hands the whole row to onPress. The icon button
 * opens the state drawer with nothing but the id, so the drawer can look up the current record by
 * itself.
 */
import { StyleSheet, View } from "react-native";
import { IconButton } from "../../../components/IconButton";
import { usePromisePortal } from "../../../components/portal/PromisePortal";
import { Text } from "../../../components/Text";
import { FOCUS_RING_INSIDE, useAppTheme } from "../../../components/theme";
import { Touchable } from "../../../components/Touchable";
import { PrinterStatus } from "../../../peripherals/printers/PrinterStatus";
import { PrinterStatusIcon } from "../../../printers/components/status/PrinterStatusIcon";
import type { DeviceRowData } from "./deviceRows";
import { DeviceStateDrawer } from "./DeviceStateDrawer";

interface Props {
  readonly device: DeviceRowData;
  readonly onPress: (device: DeviceRowData) => void;
}

export const DeviceRow = ({ device, onPress }: Props) => {
  const { colors } = useAppTheme();
  const { showPortal } = usePromisePortal();
  // The default takes effect for an undefined status, so the icon has a value to draw before a
  // status is known.
  const { id, types, interfaces, connected, isConnected, status = PrinterStatus.UNKNOWN } = device;
  // An empty name falls back to the id as well, which ?? would not do. The label of the icon
  // button uses the same text.
  const name = device.name || id;
  // Connections take precedence over the interfaces of discovery. A ZEBRA device found on WiFi and
  // USB but connected over WiFi reads "ZEBRA · connected over WiFi".
  const ways = isConnected ? `connected over ${connected.join(", ")}` : `found on ${interfaces.join(", ")}`;
  return (
    <View style={styles.row}>
      <Touchable onPress={() => onPress(device)} style={styles.device}>
        <PrinterStatusIcon printerStatus={status} size={32} />
        <View style={styles.texts}>
          <Text variant="subtitle1" numberOfLines={1}>
            {name}
          </Text>
          <Text variant="body2" style={{ color: colors.textMuted }}>
            {[types.join(", "), ways].join(" · ")}
          </Text>
        </View>
      </Touchable>
      <IconButton
        iconName="xml"
        accessibilityLabel={`State of ${name}`}
        onPress={() => showPortal(DeviceStateDrawer, { deviceId: id })}
      />
    </View>
  );
};

/**
 * The zero minimum widths let the texts shrink below their content, so that a long name is cut to
 * its one line and doesn't push the icon button out of the row.
 */
const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center", paddingRight: 8 },
  device: {
    flex: 1,
    minWidth: 0,
    minHeight: 64,
    flexDirection: "row",
    alignItems: "center",
    gap: 16,
    paddingVertical: 8,
    paddingHorizontal: 16,
    ...FOCUS_RING_INSIDE,
  },
  texts: { flex: 1, minWidth: 0 },
});
