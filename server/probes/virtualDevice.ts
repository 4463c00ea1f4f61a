import type { BleAdvertisement } from "../../app/platform/bluetoothLowEnergy/types";
import { createListeners } from "../../app/platform/listeners";

export interface DeviceModel {
  readonly deviceUuid: string;
  /** As it is found by. */
  readonly name: string;
}

/** What people can do to it. */
export interface DeviceCondition {
  readonly isOutOfReach: boolean;
}

/** What a device tells goes here, whatever way leads to it. */
interface DeviceLine {
  tell(service: string, characteristic: string, bytes: Uint8Array): void;
  /** The device is out of reach. */
  end(): void;
}

interface Characteristic {
  readonly read?: () => Uint8Array;
  /** Throws what it refuses. */
  readonly write?: (bytes: Uint8Array) => void | Promise<void>;
  /** Somebody wants to hear of its values. */
  readonly subscribe?: () => void;
}

/** By service and characteristic. */
export type Services = Readonly<Record<string, Readonly<Record<string, Characteristic>>>>;

/** A Bluetooth device that stands nowhere. */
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
  /** What people see on it. */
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

  /** It talks with one device at a time. Gives the function that ends it. */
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

  /** What it does by itself while it is connected. Gives the function that ends it. */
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
