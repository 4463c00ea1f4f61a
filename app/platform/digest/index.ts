import { hex } from "../hex";
import type { Digest } from "./types";

export type * from "./types";

export const digest: Digest = {
  async sha256(content) {
    const bytes = typeof content === "string" ? new TextEncoder().encode(content) : new Uint8Array(content);
    return hex(new Uint8Array(await crypto.subtle.digest("SHA-256", bytes)));
  },
};
