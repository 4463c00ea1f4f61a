import type { Serial } from "./types";

export type * from "./types";

type Talk = (baudRate: number, tell: (piece: string) => void) => () => void;

const talkers = new Map<string, Talk>();

export const serial: Serial = {
  stream: ({ deviceId, baudRate }, onData) => talkers.get(deviceId)?.(baudRate, onData) ?? (() => {}),
};

export const testSerial = {
  /** What the device says to whoever listens at a speed. */
  plugIn: (deviceId: string, talk: Talk): void => void talkers.set(deviceId, talk),
};
