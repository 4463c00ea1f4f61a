import { serialPorts } from "./ports";
import type { Serial } from "./types";

export type * from "./types";

export const serial: Serial = serialPorts;
