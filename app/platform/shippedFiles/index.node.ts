import { readFile } from "node:fs/promises";
import type { ShippedFiles } from "./types";

export type * from "./types";

export const shippedFiles: ShippedFiles = {
  load: async (file) => new Uint8Array(await readFile(`assets/fonts/labels/${file}`)),
};
