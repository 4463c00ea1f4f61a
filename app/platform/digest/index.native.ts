import { CryptoDigestAlgorithm, digest as digestBytes, digestStringAsync } from "expo-crypto";
import { hex } from "../hex";
import type { Digest } from "./types";

export type * from "./types";

export const digest: Digest = {
  async sha256(content) {
    if (typeof content === "string") return digestStringAsync(CryptoDigestAlgorithm.SHA256, content);
    return hex(new Uint8Array(await digestBytes(CryptoDigestAlgorithm.SHA256, new Uint8Array(content))));
  },
};
