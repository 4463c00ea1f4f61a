import { createRetry, noteServer, openVirtualDevice, virtualScales } from "../virtualDevices";
import type { AttachedPort, SerialDriver } from "./driver";

let attached: readonly AttachedPort[] = [];
let tell: Parameters<SerialDriver["start"]>[0] = () => {};

function update(next: readonly AttachedPort[]): void {
  const isIn = (ports: readonly AttachedPort[]) => (port: AttachedPort) =>
    ports.some(({ id }) => id === port.id);
  const gone = attached.filter((port) => !isIn(next)(port));
  const added = next.filter((port) => !isIn(attached)(port));
  attached = next;
  for (const port of gone) tell(port, false);
  for (const port of added) tell(port, true);
}

let line: WebSocket | undefined;
const retry = createRetry(watch);

/** Follows what is plugged in at the local server. */
function watch(): void {
  if (line) return;
  line = openVirtualDevice(`${virtualScales}/ports`);
  line.addEventListener("message", ({ data }) => {
    noteServer();
    update(JSON.parse(String(data)) as readonly AttachedPort[]);
  });
  line.addEventListener("close", () => {
    line = undefined;
    update([]);
    retry();
  });
}

/** The scales of the local server. */
export const virtualPorts: SerialDriver = {
  start: (onChange) => void (tell = onChange),
  // Doesn't wait for a server that may not be there. Its devices are reported as plugged in when it answers.
  async getAttached() {
    watch();
    return attached;
  },
  stream({ deviceId, baudRate }, onData) {
    const line = openVirtualDevice(`${virtualScales}/${deviceId}?baudRate=${baudRate}`);
    line.addEventListener("message", ({ data }) => onData(String(data)));
    return () => line.close();
  },
};
