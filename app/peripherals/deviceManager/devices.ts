import type { DeviceTypeKey } from "../deviceTypes/names";
import type { InterfaceKey, InterfaceType } from "../interfaceTypes";
import type { PrinterFields } from "../printers/PrinterFields";

/** What a search, the system or the database tells of a device. */
export interface DeviceDescription extends PrinterFields {
  /** What people see: the serial number or the advertised name, for printers set up here the name that they gave. */
  readonly name?: string | null;
  readonly serial?: string | null;
  readonly manufacturer?: string | null;
  readonly model?: string | null;
  readonly firmware?: string | null;
  /** Where it is connected now. */
  readonly connected?: readonly InterfaceKey[];

  readonly usbDevice?: { readonly id: string };
  /** Whether the application may use the USB device. */
  readonly permission?: boolean | null;
  readonly dialect?: string | null;

  readonly ipAddress?: string | null;
  readonly connectivity?: InterfaceType;

  readonly bleDeviceUuid?: string;
  readonly advertisementUuids?: readonly string[];

  readonly btDeviceUuid?: string;
  readonly isPaired?: boolean;
}

/** For each kind that a device is of, the text that tells it from others of that kind. */
export type TypeIds = Readonly<Partial<Record<DeviceTypeKey, string>>>;

/** One physical device, however many ways lead to it. */
export interface ManagedDevice extends DeviceDescription {
  /** Given when the device is first met. It stays for the whole run. */
  readonly id: string;
  readonly typeIds: TypeIds;
  /** Where it was found, or is set up. */
  readonly interfaces: readonly InterfaceKey[];
  readonly connected: readonly InterfaceKey[];
}

/** A device that prints labels. */
export type PrinterDevice = ManagedDevice;
