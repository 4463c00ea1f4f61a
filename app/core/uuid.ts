import { random } from "../platform/random";

/** A new row id: 32 lower-case hex digits, the form in which the server makes its own. */
export const newId = (): string =>
  Array.from(random.bytes(16), (byte) => byte.toString(16).padStart(2, "0")).join("");
