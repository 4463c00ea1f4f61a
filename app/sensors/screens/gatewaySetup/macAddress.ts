import type { BleDevice } from "../../../bluetooth/state/bleDevices";

/** A part of the id of the service that gateways advertise with their address. */
const SERVICE = "6161";
/** Where the address stands in the service's data, in hexadecimal digits. */
const START = 6;
const LENGTH = 12;

/** Puts colons between pairs of digits. */
export const insertColons = (text: string): string => (text.match(/.{1,2}/gs) ?? []).join(":");

/** The Wi-Fi address by which the server knows the gateway. Empty where the browser hides it, as most do. */
export const getMacAddress = ({ advertisement }: Pick<BleDevice, "advertisement">): string => {
  const [, data = ""] =
    Object.entries(advertisement?.serviceData ?? {}).find(([service]) => service.includes(SERVICE)) ?? [];
  const digits = data.slice(START, START + LENGTH);
  return digits.length === LENGTH ? insertColons(digits).toUpperCase() : "";
};
