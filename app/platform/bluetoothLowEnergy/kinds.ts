import type { BluetoothKind } from "./types";

/** Of label printers: where commands go. */
export const PRINTER_COMMANDS_UUID = "38eb4a80-c570-11e3-9507-0002a5d5c51b";
/** The service by which any device tells what it is. */
export const DEVICE_INFORMATION_UUID = "180a";

/** Of sensor gateways: services and characteristics by their number. */
export const hubUuid = (number: number): string =>
  `6b650000-7672-4000-8000-${number.toString(16).padStart(12, "0")}`;

/** Of probes whose makers have not told theirs: services and characteristics by their number. */
export const probeUuid = (number: number): string =>
  `6b650001-7672-4000-8000-${number.toString(16).padStart(12, "0")}`;
/** The characteristic in which such a probe tells all that it measures. */
export const PROBE_READINGS_UUID = probeUuid(1);

/** How probes call themselves, with more behind it. Searches ask for them in this order. */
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
  /** The services that it tells everybody near it, by which searches find it. */
  readonly advertises: readonly string[];
  /** Where other devices advertise the same services: how its name begins. */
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
