import type { SystemAlert } from "./types";

export type * from "./types";

export const systemAlert: SystemAlert = { show: (title, text) => alert(`${title}\n\n${text}`.trim()) };
