import type { Server } from "node:http";
import type { WebSocket } from "ws";
import type { VirtualMessage, VirtualRequest } from "../../app/platform/bluetoothLowEnergy/virtualMessages";
import { hex, unhex } from "../../app/platform/hex";
import { virtualProbes } from "../../app/platform/virtualDevices";
import { attachPages } from "../virtual/attachPages";
import { type ProbeModel, VirtualProbe } from "./virtualProbe";

type Answer = Omit<Extract<VirtualMessage, { readonly type: "answer" }>, "type" | "id">;

/** The probes, and what stands in for the air between them and pages. */
export class ProbeAir {
  readonly probes: readonly VirtualProbe[];
  readonly #pages = new Set<(message: VirtualMessage) => void>();

  constructor(models: readonly ProbeModel[], onChange: () => void = () => undefined) {
    this.probes = models.map(
      (model) =>
        new VirtualProbe(model, () => {
          for (const tell of this.#pages) tell(this.#describe());
          onChange();
        }),
    );
  }

  /** Gives the function that ends it. */
  attach(http: Server): () => void {
    return attachPages(http, virtualProbes, (name) =>
      name === "air" ? (page) => this.#converse(page) : undefined,
    );
  }

  #describe(): VirtualMessage {
    const near = this.probes.filter(({ condition }) => !condition.isOutOfReach);
    return {
      type: "near",
      devices: near.map(({ model: { deviceUuid, name }, isConnected }) => ({
        deviceUuid,
        name,
        isConnected,
      })),
    };
  }

  #converse(page: WebSocket): void {
    const tell = (message: VirtualMessage) => page.send(JSON.stringify(message));
    const connections = new Map<string, () => void>();
    const disconnect = (deviceUuid: string): Answer => {
      connections.get(deviceUuid)?.();
      connections.delete(deviceUuid);
      return {};
    };

    const connect = (probe: VirtualProbe): Answer => {
      const { deviceUuid } = probe.model;
      const end = probe.connect({
        tell: (serviceUuid, characteristicUuid, bytes) =>
          tell({ type: "value", deviceUuid, serviceUuid, characteristicUuid, value: hex(bytes) }),
        end() {
          disconnect(deviceUuid);
          tell({ type: "ended", deviceUuid });
        },
      });
      connections.set(deviceUuid, end);
      const services = Object.entries(probe.services).map(([id, service]) => [id, Object.keys(service)]);
      return { services: Object.fromEntries(services) };
    };

    const answer = (request: VirtualRequest): Answer => {
      const { deviceUuid } = request;
      const probe = this.probes.find(({ model }) => model.deviceUuid === deviceUuid);
      if (!probe) throw new Error("There is no such probe");
      if (request.ask === "connect") return connect(probe);
      if (request.ask === "disconnect") return disconnect(deviceUuid);
      if (!connections.has(deviceUuid)) throw new Error("The probe is not connected");
      const { read, write } = probe.services[request.serviceUuid]?.[request.characteristicUuid] ?? {};
      if (request.ask === "read") return { value: hex(read?.() ?? new Uint8Array()) };
      write?.(unhex(request.value));
      return {};
    };

    page.on("message", (data) => {
      const request = JSON.parse(String(data as Buffer)) as VirtualRequest;
      const reply = (given: Answer) => tell({ type: "answer", id: request.id, ...given });
      try {
        reply(answer(request));
      } catch (error) {
        reply({ error: error instanceof Error ? error.message : String(error) });
      }
    });
    page.on("close", () => {
      this.#pages.delete(tell);
      for (const deviceUuid of connections.keys()) disconnect(deviceUuid);
    });
    this.#pages.add(tell);
    tell(this.#describe());
  }
}
