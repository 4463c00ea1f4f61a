import { vi } from "vitest";
import { addDevice, deviceConnected, deviceDisconnected } from "../peripherals/state/deviceManager";
import { serial as serialPorts } from "../platform/serial";
import { readScale, type ScaleState } from "../scale/readScale";
import type { WeightReading } from "../scale/scaleFormats";
import type { TestStore } from "./store";

/** A scale for tests that have replaced `readScale` by a mock. */
export const plugInScale = (store: TestStore, serial = "scale") => {
  const listeners = new Set<(state: ScaleState) => void>();
  /** Told again to each new listener, as a real scale repeats its weight all the time. */
  let last: ScaleState = null;
  vi.mocked(readScale).mockImplementation((_deviceId, onState) => {
    listeners.add(onState);
    onState(last);
    return () => void listeners.delete(onState);
  });
  const say = (state: ScaleState) => {
    last = state;
    for (const tell of listeners) tell(state);
  };
  const device = {
    id: "scale",
    typeIds: { WEIGHT_SCALE: serial },
    interfaces: ["USB"],
    connected: ["USB"],
    usbDevice: { id: "port" },
  } as const;
  store.dispatch(addDevice(device));
  return {
    say,
    weigh: (value: number, more?: Partial<WeightReading>) =>
      say({ value, unit: "g", isStable: true, enableCalibration: true, ...more }),
    /** The browser forgets it then, until people choose it again. */
    unplug() {
      last = null;
      store.dispatch(deviceDisconnected(device, ["USB"]));
      vi.spyOn(serialPorts, "choose").mockImplementation(async () => {
        store.dispatch(deviceConnected(device, "USB"));
        return true;
      });
    },
  };
};
