/*
 * Sets a status icon beside a message; without a status the message stands alone.
 */
import { StyleSheet, View } from "react-native";
import { Text } from "../../../components";
import type { PrinterStatus } from "../../../peripherals/printers/PrinterStatus";
import { PrinterStatusIcon } from "./PrinterStatusIcon";

interface Props {
  readonly status?: PrinterStatus;
  readonly message: string;
}

export const PrinterStatusMessage = ({ status, message }: Props) => (
  <View style={styles.row}>
    {status && <PrinterStatusIcon printerStatus={status} size={32} />}
    <Text style={styles.message}>{message}</Text>
  </View>
);

/**
 * The message takes the width that the icon leaves and wraps there, instead of pushing out of the
 * row.
 */
const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "flex-start", gap: 16 },
  message: { flex: 1 },
});
