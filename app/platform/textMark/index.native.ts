import type { TakeTextMark } from "./types";

/** Fields on devices don't say what is marked when they are asked. */
export const takeTextMark: TakeTextMark = () => false;
