import { clock } from "../clock";
import { openVirtualDevice, virtualScales } from "../virtualDevices";
import type { AttachedPort, SerialDriver } from "./driver";

/** Milliseconds until a connection that has ended is tried again. */
const RETRY_DELAY = 5000;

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

/** Resolves with whether there is a local server, once that has said what is plugged in. */
let opening: Promise<boolean> | undefined;

const watch = (): Promise<boolean> =>
  (opening ??= new Promise((resolve) => {
    const line = openVirtualDevice(`${virtualScales}/ports`);
    let hasAnswered = false;
    line.addEventListener("message", ({ data }) => {
      hasAnswered = true;
      update(JSON.parse(String(data)) as readonly AttachedPort[]);
      resolve(true);
    });
    line.addEventListener("close", () => {
      // The next search may find it.
      opening = undefined;
      resolve(false);
      if (!hasAnswered) return;
      update([]);
      retry();
    });
  }));

/**
 * Tries again only after a server has answered once, so that nothing goes on looking for a server that was never there.
 */
const retry = (): void =>
  void clock.setTimeout(() => {
    void watch().then((isBack) => {
      if (!isBack) retry();
    });
  }, RETRY_DELAY);

/** The scales of the local server. */
export const virtualPorts: SerialDriver = {
  start: (onChange) => void (tell = onChange),
  // Doesn't wait for a server that may not be there. Its devices are reported as plugged in when it answers.
  async getAttached() {
    void watch();
    return attached;
  },
  stream({ deviceId, baudRate }, onData) {
    const line = openVirtualDevice(`${virtualScales}/${deviceId}?baudRate=${baudRate}`);
    line.addEventListener("message", ({ data }) => onData(String(data)));
    return () => line.close();
  },
};
