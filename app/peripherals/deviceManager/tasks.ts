import type { InterfaceKey } from "../interfaceTypes";
import type { TaskPriority } from "./constants";
import type { DiscoveryConfig } from "./interfaces";
import type { DeviceMessage } from "./messages";

interface Task {
  readonly id: string;
  /** Any further notes on the task. */
  readonly tags: Readonly<Record<string, string>>;
  readonly priority: TaskPriority;
}

/** A search on one interface. */
export interface DiscoveryTask extends Task {
  readonly type: "DISCOVERY";
  readonly data: {
    readonly interfaceKey: InterfaceKey;
    /** Milliseconds. */
    readonly timeout: number;
    readonly config?: DiscoveryConfig;
  };
}

/** Messages for one device over one interface. */
export interface SendTask extends Task {
  readonly type: "SEND";
  readonly data: {
    readonly deviceId: string;
    readonly interfaceKey: InterfaceKey;
    readonly messages: readonly DeviceMessage[];
  };
}

export type DeviceManagerTask = DiscoveryTask | SendTask;
