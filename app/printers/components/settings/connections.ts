/*
 * Gives the words and the icon for the way a printer is connected, chosen in one switch over the
 * interface type so that the long name, the short name and the icon stay together.
 */
import type { IconName } from "../../../components";
import { t } from "../../../core/translator";
import { type InterfaceType, InterfaceTypes } from "../../../peripherals/interfaceTypes";

interface ConnectionWords {
  readonly name: string;
  /** Where there is less room. */
  readonly shortName: string;
  readonly icon: IconName;
}

/** The names of techniques are the same in every language. */
export const getPrinterConnection = (type?: InterfaceType | null): ConnectionWords => {
  // Wi-Fi and Ethernet share their words and differ in the icon alone; the two kinds of Bluetooth
  // share the icon and differ in their words.
  switch (type) {
    case InterfaceTypes.Wifi:
      return { name: t("Local Area Network"), shortName: "LAN", icon: "wifi" };
    case InterfaceTypes.Ethernet:
      return { name: t("Local Area Network"), shortName: "LAN", icon: "ethernet" };
    case InterfaceTypes.Bluetooth:
      return { name: "Bluetooth", shortName: "Bluetooth", icon: "bluetooth" };
    case InterfaceTypes.BluetoothLowEnergy:
      return { name: "Bluetooth Low Energy", shortName: "Bluetooth Low Energy", icon: "bluetooth" };
    case InterfaceTypes.USB:
      return { name: "USB", shortName: "USB", icon: "usb-port" };
    // Null, undefined and types without a case of their own end here, so callers needn't check
    // first.
    default:
      return { name: t("Unavailable"), shortName: t("Unavailable"), icon: "wifi-strength-off-outline" };
  }
};
