/*
 * Shows what the database holds about the printer in the path, found by its serial number.
 * `useHistoryRows` reads the links of this device and the printer's rows, and joins them into rows
 * that know whether this device is linked to them. The screen turns the states of that reading
 * into a loader, an error or a list, and each row gets badges from its own fields and from the
 * printer's `databaseId`.
 */
import { useEffect, useState } from "react";
import { FlatList, StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { Divider, EmptyState, ErrorState, Loader, Text } from "../../../components";
import { Badge } from "../../../components/Badge";
import { onError } from "../../../core/logging";
import { getDelimitedList } from "../../../core/text/text";
import { fromSeconds } from "../../../core/time";
import type { RowOf } from "../../../database/entities/declare";
import type { Printer } from "../../../database/entities/printers";
import { useRepositories } from "../../../graphql/client";
import type { PrinterDevice } from "../../../peripherals/deviceManager/devices";
import { selectDeviceAuthState } from "../../../state/auth/deviceAuth";
import { useChosenPrinter } from "./useChosenPrinter";

interface HistoryRow extends RowOf<typeof Printer> {
  /** This device uses the printer, or has used it. */
  readonly isOwner: boolean;
}

/**
 * All rows of one printer in the location's database, as each set-up may have left one. Null while they are being read.
 */
const useHistoryRows = (printer?: PrinterDevice): readonly HistoryRow[] | "failed" | null => {
  const { deviceId } = useSelector(selectDeviceAuthState);
  const [printers, links] = useRepositories(["Printer", "DeviceHasPrinter"]);
  const [rows, setRows] = useState<readonly HistoryRow[] | "failed" | null>(null);
  // Runs again whenever the printer is a new object, even with the same serial. The former rows
  // stay in view until the new reading ends.
  useEffect(() => {
    const serial = printer?.serial;
    // Without both ids nothing is read and the rows stay null. The effect runs again once they are
    // known.
    if (!serial || !deviceId) return undefined;
    // Belongs to this run of the effect alone. A slow reading for a former printer finds it false
    // and can't overwrite newer rows.
    let isCurrent = true;
    const read = async () => {
      const owned = (await links.find({ where: { deviceId } })).map(({ printerId }) => printerId);
      const found = await printers.find({ where: { serial }, order: { updateTime: "DESC" } });
      return found.map((row) => ({ ...row, isOwner: owned.includes(row.id) }));
    };
    read().then(
      (found) => isCurrent && setRows(found),
      (error: unknown) => {
        // Logged even if the result is no longer wanted; just the state is left alone then.
        onError("PRINTER_HISTORY_NOT_READ", error);
        if (isCurrent) setRows("failed");
      },
    );
    // `void` makes the cleanup return undefined instead of the assigned value.
    return () => void (isCurrent = false);
  }, [printer, deviceId, printers, links]);
  return rows;
};

const PrinterHistory = () => {
  const printer = useChosenPrinter();
  const rows = useHistoryRows(printer);
  // Must come before the check of the rows: without a serial they stay null, and the loader would
  // never end.
  if (!printer?.serial)
    return <EmptyState header="No history" caption="Nobody knows the serial number of this printer." />;
  if (rows === "failed") return <ErrorState header="The history could not be read" />;
  if (!rows) return <Loader delay={300} />;
  return (
    <FlatList
      data={rows}
      keyExtractor={({ id }) => id}
      ItemSeparatorComponent={Divider}
      renderItem={({ item }) => <PrinterHistoryRow row={item} isCurrent={item.id === printer.databaseId} />}
      ListEmptyComponent={
        <EmptyState header="No history" caption="The database has no printer with this serial number." />
      }
    />
  );
};

export default PrinterHistory;

interface RowProps {
  readonly row: HistoryRow;
  /**
   * The printer's `databaseId` is the id of this row.
   */
  readonly isCurrent: boolean;
}

/**
 * Takes seconds. Null and 0 both count as unknown.
 */
const formatTime = (time: number | null): string =>
  time ? fromSeconds(time).format("MMM D, YYYY h:mm:ss a") : "at an unknown time";

const PrinterHistoryRow = ({ row, isCurrent }: RowProps) => {
  const { id, name, model, firmware, labelSize, connectionType, createTime, updateTime, active, isOwner } =
    row;
  // `flatMap` drops an empty array and keeps a string whole, so missing and empty details vanish:
  // "ZD421", null, "" and "USB" become "ZD421" and "USB". The badges below don't exclude each
  // other: a removed row can also be this device's.
  const details = [model, firmware, labelSize, connectionType].flatMap((detail) => detail || []);
  return (
    <View style={styles.row}>
      <View style={styles.texts}>
        <Text variant="subtitle1">{name}</Text>
        <Text variant="body2">{getDelimitedList(details)}</Text>
        <Text variant="caption">{`Updated ${formatTime(updateTime)}, created ${formatTime(createTime)}`}</Text>
        <Text variant="caption" selectable>
          {id}
        </Text>
      </View>
      {!active && <Badge label="Removed" color="gray" type="secondary" />}
      {isOwner && <Badge label="This device" color="blue" type="secondary" />}
      {isCurrent && <Badge label="In use" color="green" type="secondary" />}
    </View>
  );
};

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center", gap: 8, paddingHorizontal: 16, paddingVertical: 12 },
  texts: { flex: 1, minWidth: 0 },
});
