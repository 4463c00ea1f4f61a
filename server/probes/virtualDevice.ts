import type { BleAdvertisement } from "../../app/platform/bluetoothLowEnergy/types";
import { createListeners } from "../../app/platform/listeners";

export interface DeviceModel {
  readonly deviceUuid: string;
  /** The name under which devices find it. */
  readonly name: string;
}

/** What people can change on the device's page. */
export interface DeviceCondition {
  readonly isOutOfReach: boolean;
}

/** Receives the values of a device, over any kind of connection. */
interface DeviceLine {
  tell(service: string, characteristic: string, bytes: Uint8Array): void;
  /** The device has ended the connection. */
  end(): void;
}

interface Characteristic {
  readonly read?: () => Uint8Array;
  /** Throws when the device refuses the value. */
  readonly write?: (bytes: Uint8Array) => void | Promise<void>;
  /** Called when somebody wants to hear of its values. */
  readonly subscribe?: () => void;
}

/** By the ids of service and characteristic. */
export type Services = Readonly<Record<string, Readonly<Record<string, Characteristic>>>>;

/** A Bluetooth device that exists only here. */
export abstract class VirtualDevice<
  Model extends DeviceModel = DeviceModel,
  Condition extends DeviceCondition = DeviceCondition,
> {
  readonly advertisement: BleAdvertisement = { serviceUUIDs: [], serviceData: {} };
  readonly #changes = createListeners<void>();
  #line: DeviceLine | undefined;
  #condition: Condition;

  constructor(
    readonly model: Model,
    condition: Condition,
  ) {
    this.#condition = condition;
  }

  abstract get services(): Services;
  /** What the device's own display shows. */
  abstract get display(): string;

  get condition(): Condition {
    return this.#condition;
  }
  get isConnected(): boolean {
    return this.#line !== undefined;
  }
  readonly onChange = this.#changes.add;

  set(changes: Partial<Condition>): void {
    this.#condition = { ...this.#condition, ...changes };
    if (this.#condition.isOutOfReach) this.endConnection();
    this.tellChange();
  }

  /** Connects one device at a time, like real ones. Gives the function that ends the connection. */
  connect(line: DeviceLine): () => void {
    if (this.#condition.isOutOfReach) throw new Error("The device is out of reach");
    if (this.#line) throw new Error("The device is connected to another one");
    this.#line = line;
    const stop = this.talk();
    this.tellChange();
    return () => {
      if (this.#line !== line) return;
      this.#line = undefined;
      stop();
      this.tellChange();
    };
  }

  /** Starts what the device does by itself while it is connected. Gives the function that ends that. */
  protected talk(): () => void {
    return () => {};
  }
  protected tell(service: string, characteristic: string, bytes: Uint8Array): void {
    this.#line?.tell(service, characteristic, bytes);
  }
  protected endConnection(): void {
    this.#line?.end();
  }
  protected tellChange(): void {
    this.#changes.tell();
  }
}
