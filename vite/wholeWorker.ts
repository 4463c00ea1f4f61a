import { readFileSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import type { Plugin } from "vite";

const read = (name: string): string => readFileSync(join(import.meta.dirname, "worker", name), "utf8");

/**
 * Puts our own scripts into the service worker's file, before the library's, which would hear their events first. The browser
 * keeps whatever a network gives in place of a file, so there has to be only this one to ask for again.
 */
export const wholeWorker = (file: string): Plugin => ({
  name: "whole-worker",
  // Vite's server closes its bundle, too, and nothing has written the file anew then.
  apply: "build",
  enforce: "post",
  closeBundle: {
    sequential: true,
    order: "post",
    handler(error) {
      if (error) return;
      const texts = [read("takeOver.js"), read("notifications.js"), readFileSync(file, "utf8")];
      writeFileSync(file, texts.join("\n"));
    },
  },
});
