import { createListeners } from "../listeners";
import type { Links } from "./types";

export type * from "./types";

const incoming = createListeners<string>();
const opened: string[] = [];
let launchUrl: string | null = null;

export const links: Links = {
  canOpen: async () => true,
  open: async (url) => void opened.push(url),
  saveFile: null,
  openDateTimeSettings: async () => void opened.push("settings:date-time"),
  openBluetoothSettings: async () => void opened.push("settings:bluetooth"),
  openAppSettings: async () => void opened.push("settings:application"),
  launchUrl: async () => launchUrl,
  subscribe: incoming.add,
};

export const testLinks = {
  /** Addresses that the application opened, oldest first. */
  opened: opened as readonly string[],
  /** The address of the next start. */
  launchWith(url: string | null): void {
    launchUrl = url;
  },
  receive: incoming.tell,
};
