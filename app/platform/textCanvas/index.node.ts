import type { TextCanvases } from "./types";

export type * from "./types";

const fail = () => {
  throw new Error("This device has no canvas that draws text");
};

export const textCanvases: TextCanvases = { isAvailable: false, addFont: fail, create: fail };
