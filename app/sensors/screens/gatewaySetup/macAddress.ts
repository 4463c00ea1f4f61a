import type { BleDevice } from "../../../bluetooth/state/bleDevices";

/** Part of the service under which gateways tell who they are. */
const SERVICE = "6161";
/** Hexadecimal digits before the address. */
const START = 6;
const LENGTH = 12;

/** Cut into pairs. */
export const insertColons = (text: string): string => (text.match(/.{1,2}/gs) ?? []).join(":");

/** Of the gateway's Wi-Fi, by which the server knows it. Empty where it is not told, as in most browsers. */
export const getMacAddress = ({ advertisement }: Pick<BleDevice, "advertisement">): string => {
  const [, data = ""] =
    Object.entries(advertisement?.serviceData ?? {}).find(([service]) => service.includes(SERVICE)) ?? [];
  const digits = data.slice(START, START + LENGTH);
  return digits.length === LENGTH ? insertColons(digits).toUpperCase() : "";
};
