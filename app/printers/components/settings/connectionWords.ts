import type { IconName } from "../../../components";
import { t } from "../../../core/translator";
import { type InterfaceType, InterfaceTypes } from "../../../peripherals/interfaceTypes";

// The names of interfaces in the printer settings. Technical names such as "USB" are the same in every language.

type Way = InterfaceType | null | undefined;

export const getPrinterConnectionHeader = (type: Way): string => {
  switch (type) {
    case InterfaceTypes.Wifi:
    case InterfaceTypes.Ethernet:
      return t("Local Area Network");
    case InterfaceTypes.Bluetooth:
      return "Bluetooth";
    case InterfaceTypes.BluetoothLowEnergy:
      return "Bluetooth Low Energy";
    case InterfaceTypes.USB:
      return "USB";
    default:
      return t("Unavailable");
  }
};

/** A shorter name, where there is less room. */
export const getPrinterConnectionText = (type: Way): string =>
  type === InterfaceTypes.Wifi || type === InterfaceTypes.Ethernet ? "LAN" : getPrinterConnectionHeader(type);

export const getPrinterConnectionIcon = (type: Way): IconName => {
  switch (type) {
    case InterfaceTypes.Wifi:
      return "wifi";
    case InterfaceTypes.Ethernet:
      return "ethernet";
    case InterfaceTypes.Bluetooth:
    case InterfaceTypes.BluetoothLowEnergy:
      return "bluetooth";
    case InterfaceTypes.USB:
      return "usb-port";
    default:
      return "wifi-strength-off-outline";
  }
};
