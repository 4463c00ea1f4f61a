/*
 * Pages talk over WebSockets to virtual Bluetooth devices here. A page that joins gets the list of
 * devices in reach, and gets it again whenever a device changes. Its requests arrive as JSON and
 * are answered under their own id, while values and ended connections are sent unasked. Each page
 * keeps its own connections, and they end when it closes.
 */
import type { Server } from "node:http";
import type { WebSocket } from "ws";
import { isRecord, parseJson } from "../../app/core/records/json";
import type { VirtualMessage, VirtualRequest } from "../../app/platform/bluetoothLowEnergy/virtualMessages";
import { hex, unhex } from "../../app/platform/hex";
import { virtualProbes } from "../../app/platform/virtualDevices";
import { attachPages } from "../virtual/attachPages";
import type { VirtualGateway } from "./virtualGateway";
import type { VirtualProbe } from "./virtualProbe";

type Answer = Omit<Extract<VirtualMessage, { readonly type: "answer" }>, "type" | "id">;

export type NearbyDevice = VirtualProbe | VirtualGateway;

/** Passes messages between virtual Bluetooth devices and pages, as radio does between real ones. */
export class BluetoothAir {
  readonly #pages = new Set<(message: VirtualMessage) => void>();

  constructor(readonly devices: readonly NearbyDevice[]) {
    for (const device of devices)
      device.onChange(() => {
        // Sends the whole list rather than the difference, so a device out of reach simply drops
        // out of it.
        for (const tell of this.#pages) tell(this.#describe());
      });
  }

  /** Returns a function that ends it. */
  attach(http: Server): () => void {
    return attachPages(http, virtualProbes, (name) =>
      name === "air" ? (page) => this.#converse(page) : undefined,
    );
  }

  find(deviceUuid: string | undefined): NearbyDevice | undefined {
    return this.devices.find(({ model }) => model.deviceUuid === deviceUuid);
  }

  #describe(): VirtualMessage {
    const near = this.devices.filter(({ condition }) => !condition.isOutOfReach);
    return {
      type: "near",
      devices: near.map(({ model: { deviceUuid, name }, advertisement, isConnected }) => ({
        deviceUuid,
        name,
        advertisement,
        isConnected,
      })),
    };
  }

  #converse(page: WebSocket): void {
    const tell = (message: VirtualMessage) => page.send(JSON.stringify(message));
    // Only this page's connections, so it cannot read or write a device that another page holds.
    const connections = new Map<string, () => void>();
    const disconnect = (deviceUuid: string): Answer => {
      connections.get(deviceUuid)?.();
      connections.delete(deviceUuid);
      return {};
    };

    const connect = (device: NearbyDevice): Answer => {
      const { deviceUuid } = device.model;
      const end = device.connect({
        tell: (serviceUuid, characteristicUuid, bytes) =>
          tell({ type: "value", deviceUuid, serviceUuid, characteristicUuid, value: hex(bytes) }),
        // The device only reports the end and still counts as connected. Calling the function from
        // connect() frees it for the next page.
        end() {
          disconnect(deviceUuid);
          tell({ type: "ended", deviceUuid });
        },
      });
      connections.set(deviceUuid, end);
      const services = Object.entries(device.services).map(([id, service]) => [id, Object.keys(service)]);
      return { services: Object.fromEntries(services) };
    };

    // Being async turns everything thrown here, also by a device, into a rejection that reply()
    // can catch.
    const answer = async (request: VirtualRequest): Promise<Answer> => {
      const { deviceUuid } = request;
      const device = this.find(deviceUuid);
      if (!device) throw new Error("There is no such device");
      if (request.ask === "connect") return connect(device);
      if (request.ask === "disconnect") return disconnect(deviceUuid);
      if (!connections.has(deviceUuid)) throw new Error("The device is not connected");
      // An unknown service or characteristic gives an empty object: reading yields no bytes, and
      // writing succeeds without effect.
      const { read, write, subscribe } =
        device.services[request.serviceUuid]?.[request.characteristicUuid] ?? {};
      if (request.ask === "read") return { value: hex(read?.() ?? new Uint8Array()) };
      // A device may send values while it is being subscribed to, so these can reach the page
      // before the answer does.
      if (request.ask === "subscribe") subscribe?.();
      else await write?.(unhex(request.value));
      return {};
    };

    // A write that never settles, as with a silent gateway, gets no answer. Other requests go on,
    // because nobody waits for this promise.
    const reply = async (request: VirtualRequest): Promise<void> => {
      const given = await answer(request).catch((error: unknown) => ({
        error: error instanceof Error ? error.message : String(error),
      }));
      tell({ type: "answer", id: request.id, ...given });
    };
    page.on("message", (data) => {
      const request = parseJson(String(data as Buffer));
      if (isRecord(request)) void reply(request as unknown as VirtualRequest);
    });
    page.on("close", () => {
      // Goes first, because each disconnect below changes a device, which would otherwise tell
      // this closed page too.
      this.#pages.delete(tell);
      for (const deviceUuid of connections.keys()) disconnect(deviceUuid);
    });
    this.#pages.add(tell);
    tell(this.#describe());
  }
}
