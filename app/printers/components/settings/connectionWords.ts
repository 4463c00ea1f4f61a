import type { IconName } from "../../../components";
import { t } from "../../../core/translator";
import { INTERFACE_TYPES, type InterfaceKey } from "../../../peripherals/interfaceTypes";

interface ConnectionWords {
  readonly name: string;
  /** Where there is less room. */
  readonly shortName: string;
  readonly icon: IconName;
}

/** The names of techniques are the same in every language. */
export const getConnectionWords = (key: InterfaceKey): ConnectionWords => {
  switch (key) {
    case INTERFACE_TYPES.WIFI:
      return { name: t("Local Area Network"), shortName: "LAN", icon: "wifi" };
    case INTERFACE_TYPES.BT:
      return { name: "Bluetooth", shortName: "Bluetooth", icon: "bluetooth" };
    case INTERFACE_TYPES.BLE:
      return { name: "Bluetooth Low Energy", shortName: "Bluetooth Low Energy", icon: "bluetooth" };
    case INTERFACE_TYPES.USB:
      return { name: "USB", shortName: "USB", icon: "usb-port" };
  }
};
