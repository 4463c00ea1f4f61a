import type { ShippedFiles } from "./types";

export type * from "./types";

const addresses = import.meta.glob<string>("../../../assets/fonts/labels/*.ttf", {
  query: "?url",
  import: "default",
  eager: true,
});

export const shippedFiles: ShippedFiles = {
  async load(file) {
    const response = await fetch(addresses[`../../../assets/fonts/labels/${file}`] ?? file);
    if (!response.ok) throw new Error(`${file} could not be loaded (${response.status})`);
    return new Uint8Array(await response.arrayBuffer());
  },
};
