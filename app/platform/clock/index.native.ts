export type * from "./types";
export { systemClock as clock } from "./system";
