import type { DeviceTypeKey } from "../deviceTypes/names";
import type { InterfaceKey, InterfaceType } from "../interfaceTypes";
import type { PrinterFields } from "../printers/PrinterFields";

/** What a search, the system or the database knows of a device. */
export interface DeviceDescription extends PrinterFields {
  /**
   * The name that people see: the serial number or the advertised name, or the name that they gave a printer at its
   * set-up.
   */
  readonly name?: string | null;
  readonly serial?: string | null;
  readonly manufacturer?: string | null;
  readonly model?: string | null;
  readonly firmware?: string | null;
  /** The interfaces over which it is connected now. */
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
  /** Assigned when the device is first found. It stays the same for the whole run. */
  readonly id: string;
  readonly typeIds: TypeIds;
  /** The interfaces on which it was found, or for which it is set up. */
  readonly interfaces: readonly InterfaceKey[];
  readonly connected: readonly InterfaceKey[];
}

/** A device that prints labels. */
export type PrinterDevice = ManagedDevice;
