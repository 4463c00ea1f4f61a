import type { DeviceType } from "./DeviceType";

/** A probe's name is this and its number. */
export const TESTO_PROBE_NAME_PREFIX = "MF-Handle ";
/** For searches by name. */
export const TESTO_PROBE_NAME_REGEX = `^${TESTO_PROBE_NAME_PREFIX}.*$`;

const NUMBER = new RegExp(`^${TESTO_PROBE_NAME_PREFIX}(\\d+)`);

export const testo: DeviceType = {
  resolver: ({ name }) => NUMBER.exec(name ?? "")?.[1],
  ping: { body: "" },
  ble: { advertisementUuids: ["180a", "fff0"], characteristics: {} },
  bluetooth: { protocol: "??", messageBody: ({ body }) => body },
};
