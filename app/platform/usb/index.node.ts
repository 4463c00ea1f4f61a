import { clock } from "../clock";
import { hex } from "../hex";
import { createListeners } from "../listeners";
import type { Usb, UsbDescription, UsbEvent } from "./types";

export type * from "./types";

/** What a test plugs in. */
interface Plugged extends Pick<UsbDescription, "id" | "manufacturer" | "serial"> {
  /** Takes what is sent, and answers by the function. */
  readonly open: (answer: (bytes: Uint8Array) => void) => (bytes: Uint8Array) => void;
}

interface Socket {
  readonly device: Plugged;
  permission: boolean;
  write?: ((bytes: Uint8Array) => void) | undefined;
  said: string;
}

const sockets = new Map<string, Socket>();
const events = createListeners<UsbEvent>();
const heard = createListeners<void>();
/** What people answer when they are asked. */
let answer: boolean | Promise<boolean> = true;
let questions = 0;

const describe = ({ device: { id, manufacturer, serial }, permission, write }: Socket): UsbDescription => ({
  id,
  manufacturer,
  serial,
  permission,
  connected: write !== undefined,
});
const tell = (type: UsbEvent["type"], socket: Socket) => events.tell({ type, device: describe(socket) });

export const usb: Usb = {
  isSupported: true,
  getAttachedDevices: async () => [...sockets.values()].map(describe),
  getPeripherals: async () => [...sockets.values()].map(describe),
  async obtainPermission(deviceId) {
    questions += 1;
    const isGranted = await answer;
    const socket = sockets.get(deviceId);
    if (socket) socket.permission = isGranted;
    return socket && describe(socket);
  },
  async connect(deviceId) {
    const socket = sockets.get(deviceId);
    if (!socket) return "DEVICE_NOT_FOUND";
    if (!socket.permission) return "PERMISSION_NOT_GRANTED";
    socket.write ??= socket.device.open((bytes) => {
      socket.said += hex(bytes);
      heard.tell();
    });
    return "CONNECTED";
  },
  async disconnect(deviceId) {
    const socket = sockets.get(deviceId);
    if (!socket?.write) return;
    socket.write = undefined;
    tell("DISCONNECTED", socket);
  },
  async send(deviceId, text) {
    const socket = sockets.get(deviceId);
    if (!socket) return "DEVICE_NOT_FOUND";
    if (!socket.write) return "DEVICE_NOT_CONNECTED";
    socket.write(Buffer.from(text));
    return "SEND_COMPLETE";
  },
  read: (deviceId, milliseconds, length) =>
    new Promise((resolve) => {
      const take = () => {
        const socket = sockets.get(deviceId);
        if (!socket?.said) return;
        const piece = socket.said.slice(0, 2 * length);
        socket.said = socket.said.slice(2 * length);
        finish(piece);
      };
      const finish = (piece?: string) => {
        stop();
        clock.clearTimeout(timer);
        resolve(piece);
      };
      const stop = heard.add(take);
      const timer = clock.setTimeout(() => finish(), milliseconds);
      take();
    }),
  subscribe: events.add,
};

/** Plugs devices in and out, and answers when the application asks for them, as people do. */
export const testUsb = {
  /** Gives the function that pulls the plug. */
  plugIn(device: Plugged): () => void {
    const socket: Socket = { device, permission: false, said: "" };
    sockets.set(device.id, socket);
    tell("DEVICE_ATTACHED", socket);
    return () => {
      sockets.delete(device.id);
      if (socket.write) tell("DISCONNECTED", socket);
      tell("DEVICE_DETACHED", socket);
    };
  },
  answer: (next: boolean | Promise<boolean>): void => void (answer = next),
  /** How often people were asked since the last call. */
  takeQuestions(): number {
    const taken = questions;
    questions = 0;
    return taken;
  },
};
