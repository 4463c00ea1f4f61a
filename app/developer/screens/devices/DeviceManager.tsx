/*
 * Draws the developer screen that lists found devices and lets its user search for more by hand.
 * The component keeps no device or selection state of its own: it shows what its props hold and
 * reports presses through callbacks. Chips toggle the interfaces, the buttons below them start the
 * requests, and a menu holds the remaining tools. A pressed row is handed back whole through
 * onDevicePress, while the task queue drawer is opened right here through the portal.
 */
import { FlatList, StyleSheet, View } from "react-native";
import { Badge } from "../../../components/Badge";
import { Button } from "../../../components/Button";
import { Chip } from "../../../components/Chip";
import { Divider } from "../../../components/Divider";
import { FindDevices } from "../../../components/FindDevices";
import { MenuButton } from "../../../components/Menu";
import { usePromisePortal } from "../../../components/portal/PromisePortal";
import { Text } from "../../../components/Text";
import { type AppTheme, useDynamicStyleSheet } from "../../../components/theme";
import type { Status } from "../../../peripherals/deviceManager/constants";
import { DEFAULT_INTERFACE_ORDER, type InterfaceKey } from "../../../peripherals/interfaceTypes";
import { DeviceManagerTaskQueueDrawer } from "../../../printers/components/tools/DeviceManagerTaskQueueDrawer";
import { connectionDefs } from "../../../printers/connectionTexts";
import { DeviceRow } from "./DeviceRow";
import type { DeviceRowData } from "./deviceRows";

interface Props {
  /**
   * False also while the manager is busy, which is why the badge names both cases. It disables
   * nothing: the two buttons can be pressed whatever its value.
   */
  readonly isInitialized: boolean;
  /**
   * Shown in the order given, without sorting here. Ids have to be unique, because the list uses
   * them as the keys of its rows.
   */
  readonly devices: readonly DeviceRowData[];
  /** Undefined until the interface is initialised. */
  readonly interfaceStatuses: Readonly<Record<InterfaceKey, Status | undefined>>;
  /**
   * Only membership counts for the chips: they stay in the order of DEFAULT_INTERFACE_ORDER,
   * whatever the order in here.
   */
  readonly selectedInterfaces: readonly InterfaceKey[];
  /**
   * Called for selected and unselected chips alike, so the receiver has to add a missing key and
   * remove a present one.
   */
  readonly onToggleInterface: (key: InterfaceKey) => void;
  readonly onInit: () => void;
  readonly onStartDiscovery: () => void;
  readonly onDevicePress: (device: DeviceRowData) => void;
  readonly onInterfaceConfig: () => void;
  readonly onAddMockPrinter: () => void;
  /** Missing where the platform can't list them. */
  readonly getPeripherals?: () => void;
  readonly viewSerialPrefixes: () => void;
}

/** The devices and interfaces of the device manager. Searches and requests use the chosen interfaces. */
export const DeviceManager = ({
  isInitialized,
  devices,
  interfaceStatuses,
  selectedInterfaces,
  onToggleInterface,
  onInit,
  onStartDiscovery,
  onDevicePress,
  onInterfaceConfig,
  onAddMockPrinter,
  getPeripherals,
  viewSerialPrefixes,
}: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const { showPortal } = usePromisePortal();
  // A chip joins its key and its status, so an interface without a status reads for example "WiFi:
  // not ready". Without getPeripherals the USB entry stays in the menu but is disabled, so the
  // menu looks the same on each platform.
  return (
    <View style={styles.fill}>
      <View style={styles.interfaces}>
        {DEFAULT_INTERFACE_ORDER.map((key) => (
          <Chip
            key={key}
            icon={connectionDefs[key].icon}
            selected={selectedInterfaces.includes(key)}
            allowPressWhenSelected
            onPress={() => onToggleInterface(key)}
          >
            {`${key}: ${interfaceStatuses[key] ?? "not ready"}`}
          </Chip>
        ))}
      </View>
      <View style={styles.actions}>
        <Button onPress={onInit}>Initialize</Button>
        <Button onPress={onStartDiscovery}>Start Discovery</Button>
        <FindDevices kind="printer" onChosen={onStartDiscovery} />
        <Badge
          label={isInitialized ? "Initialized" : "Busy or not initialized"}
          color={isInitialized ? "green" : "red"}
          style={styles.status}
        />
        <View style={styles.menu}>
          <MenuButton
            options={[
              { text: "Task Queue", onPress: () => showPortal(DeviceManagerTaskQueueDrawer) },
              { text: "Interface Config", onPress: onInterfaceConfig },
              { text: "Add Mock Printer", onPress: onAddMockPrinter },
              { text: "Native USB Peripherals", onPress: getPeripherals, disabled: !getPeripherals },
              { text: "Serial Prefixes", onPress: viewSerialPrefixes },
            ]}
          />
        </View>
      </View>
      <Divider />
      <FlatList
        data={devices}
        keyExtractor={({ id }) => id}
        renderItem={({ item }) => <DeviceRow device={item} onPress={onDevicePress} />}
        ItemSeparatorComponent={Divider}
        ListEmptyComponent={<Text style={styles.empty}>No device has been found yet.</Text>}
      />
    </View>
  );
};

/**
 * A function of the theme, because the bar of chips takes its background from the theme's colours.
 * The automatic left margin of the menu takes up the free space of its line and so pushes the menu
 * to the right end.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    fill: { flex: 1 },
    interfaces: {
      flexDirection: "row",
      flexWrap: "wrap",
      paddingHorizontal: 12,
      paddingVertical: 4,
      backgroundColor: colors.gray100,
    },
    actions: {
      flexDirection: "row",
      flexWrap: "wrap",
      alignItems: "center",
      gap: 8,
      paddingHorizontal: 16,
      paddingVertical: 8,
    },
    status: { alignSelf: "center" },
    menu: { marginLeft: "auto" },
    empty: { padding: 16 },
  });
