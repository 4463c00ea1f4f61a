/*
 * Lets a developer set how often printers are asked for their status over USB, WiFi and Bluetooth,
 * and how long a check may take. The fields start with the current values of PrinterStatusStore
 * and are kept as text while they are edited. Save becomes available once all six are valid, then
 * writes the numbers to the store and closes the drawer. The store has to be unlocked before the
 * intervals are written and is locked again afterwards.
 */
import { Fragment, useState } from "react";
import { StyleSheet, View } from "react-native";
import { Divider, type PopupProps, Text, TextInput } from "../../../components";
import { Drawer } from "../../../components/Drawer";
import { NoticeRow } from "../../../components/settingsRows";
import { INTERFACE_TYPES, type InterfaceKey } from "../../../peripherals/interfaceTypes";
import { PrinterStatusStore } from "../../../printing/status/printerStatusStore";

const { USB, WIFI, BT } = INTERFACE_TYPES;
/**
 * Gives the order and the titles of the sections. The type Way is derived from it, so another
 * entry here also requires a field in Times. BLE has no section, as its interval is derived on
 * saving.
 */
const WAYS = [
  { key: USB, name: "USB" },
  { key: WIFI, name: "Wifi" },
  { key: BT, name: "Bluetooth" },
] as const;
type Way = (typeof WAYS)[number]["key"];

/**
 * Text and not numbers, so that a field can be empty for a moment while its value is retyped.
 */
type Times = Readonly<Record<Way, string>>;
const read = (getTime: (key: InterfaceKey) => number): Times => ({
  USB: String(getTime(USB)),
  WiFi: String(getTime(WIFI)),
  BT: String(getTime(BT)),
});
const toNumber = (text: string): number => Number.parseInt(text, 10);
/**
 * Empty text parses to NaN, and NaN > 0 is false, so it is refused like "0". Only the leading
 * digits count: "5s" passes and is saved as 5.
 */
const isTime = (text: string): boolean => toNumber(text) > 0;

/**
 * Expects six texts that pass isTime, since nothing is checked again here and an empty one would
 * reach the store as NaN.
 */
const save = (intervals: Times, timeouts: Times): void => {
  const [usb, wifi, bluetooth] = [toNumber(intervals.USB), toNumber(intervals.WiFi), toNumber(intervals.BT)];
  // The longest interval serves as maxAge and as the interval for BLE. With 5000 for USB, 10000
  // for WiFi and 20000 for Bluetooth, both become 20000.
  const maxAge = Math.max(usb, wifi, bluetooth);
  // Intervals that were saved here before are locked.
  PrinterStatusStore.unlockStatusCheckIntervals();
  // Sets the timeouts of the three listed interfaces and leaves that of BLE alone.
  for (const { key } of WAYS) PrinterStatusStore.setStatusCheckTimeout(key, toNumber(timeouts[key]));
  PrinterStatusStore.setStatusCheckProfile({ USB: usb, WiFi: wifi, BT: bluetooth, BLE: maxAge, maxAge });
  // Comes last, because the lock would otherwise already be in place when the new profile is set.
  PrinterStatusStore.lockStatusCheckIntervals();
};

interface TimeInputProps {
  readonly label: string;
  readonly value: string;
  readonly onChange: (text: string) => void;
}

/**
 * Eight digits reach 99,999,999, well below 2,147,483,647, the longest delay that a JavaScript
 * timer takes. The error text appears while typing, under the same rule that enables Save.
 */
const TimeInput = ({ label, value, onChange }: TimeInputProps) => (
  <TextInput
    label={label}
    inputMode="numeric"
    // Timers run at once when their time has more digits.
    maxLength={8}
    value={value}
    error={isTime(value) ? null : "Milliseconds, above zero"}
    onChangeText={onChange}
  />
);

/** Changes how often printers are asked for their status, until the next start of the application. */
export const ConfigureStatusChecksDrawer = ({ open, cancel, requestClose }: PopupProps) => {
  // The initialiser runs once per mount, so later changes in the store don't overwrite what is
  // being typed.
  const [intervals, setIntervals] = useState(() =>
    read((key) => PrinterStatusStore.getStatusCheckInterval(key)),
  );
  const [timeouts, setTimeouts] = useState(() => read(PrinterStatusStore.getStatusCheckTimeout));
  // One invalid field out of the six is enough to disable Save, which keeps NaN and zero out of
  // the store.
  const isComplete = [...Object.values(intervals), ...Object.values(timeouts)].every(isTime);
  return (
    <Drawer visible={open} onClose={cancel}>
      <Drawer.Header title="Configure Status Checks" onClose={requestClose} />
      <NoticeRow
        icon="alert"
        text="Status checks are typically contextual, meaning that on areas of the app that do not use printers status checks are run much less frequently. Saving these settings will override that behavior."
      />
      <Drawer.Content>
        {WAYS.map(({ key, name }, index) => (
          <Fragment key={key}>
            {index > 0 && <Divider />}
            <View role="group" aria-label={name} style={styles.section}>
              <Text variant="subtitle1">{name}</Text>
              <TimeInput
                label={`${name} status check interval`}
                value={intervals[key]}
                onChange={(text) => setIntervals({ ...intervals, [key]: text })}
              />
              <TimeInput
                label={`${name} timeout`}
                value={timeouts[key]}
                onChange={(text) => setTimeouts({ ...timeouts, [key]: text })}
              />
            </View>
          </Fragment>
        ))}
      </Drawer.Content>
      <Drawer.FooterButton
        text="Save"
        disabled={!isComplete}
        onPress={() => {
          // Saving is synchronous, so the new values are in place before the drawer is asked to
          // close.
          save(intervals, timeouts);
          requestClose();
        }}
      />
    </Drawer>
  );
};

const styles = StyleSheet.create({ section: { gap: 16 } });
