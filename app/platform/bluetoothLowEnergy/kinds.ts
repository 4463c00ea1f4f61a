import type { BluetoothKind } from "./types";

/** The characteristic of label printers that takes commands. */
export const PRINTER_COMMANDS_UUID = "38eb4a80-c570-11e3-9507-0002a5d5c51b";
/** The standard service in which devices describe themselves. */
export const DEVICE_INFORMATION_UUID = "180a";

/** The ids of a sensor gateway's services and characteristics, by their number. */
export const hubUuid = (number: number): string =>
  `6b650000-7672-4000-8000-${number.toString(16).padStart(12, "0")}`;

/** Made-up ids for probes whose makers have not told us theirs, by the number of the service or characteristic. */
export const probeUuid = (number: number): string =>
  `6b650001-7672-4000-8000-${number.toString(16).padStart(12, "0")}`;
/** The characteristic with all values that such a probe measures. */
export const PROBE_READINGS_UUID = probeUuid(1);

/** The beginnings of probes' names. Searches ask for them in this order. */
export const probeNames = {
  BD: "BD-Probe",
  BT: "BT-Probe",
  CA: "CA-Probe",
  CA_2: "CA2-Probe",
  TP_IR: "TP-IR-Probe",
  TP: "TP-Probe",
  TT: "TT-Probe",
  RT: "RT-Probe",
  DT: "DT-Probe",
  FL_TPM: "FL-Oil-Probe",
  PB_TPM: "Oil-Tester",
  TK: "TK-Probe",
} as const;

interface KindOfDevice {
  /** The advertised services, by which searches find the device. */
  readonly advertises: readonly string[];
  /** The beginnings of its name, if other devices advertise the same services. */
  readonly names?: readonly string[];
  /** All services that the application uses. A browser hides the others from it. */
  readonly services: readonly string[];
}

/** One line for each kind of device that the application looks for. */
export const bluetoothKinds: Readonly<Record<BluetoothKind, KindOfDevice>> = {
  printer: { advertises: ["fe79"], services: [PRINTER_COMMANDS_UUID, DEVICE_INFORMATION_UUID] },
  probe: {
    advertises: [DEVICE_INFORMATION_UUID, "fff0"],
    // Without names, a browser's dialog would offer devices that are no probes.
    names: Object.values(probeNames),
    services: [
      DEVICE_INFORMATION_UUID,
      "fff0",
      "fe60",
      "00004590-81b7-4047-8773-00dba7a16acd",
      PROBE_READINGS_UUID,
    ],
  },
  gateway: { advertises: [hubUuid(1)], services: [hubUuid(2)] },
};
