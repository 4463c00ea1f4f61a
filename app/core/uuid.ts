import { hex } from "../platform/hex";
import { random } from "../platform/random";

/** A new row id: 32 lower-case hex digits, the form in which the server makes its own. */
export const newId = (): string => hex(random.bytes(16));

/** Whether a text has the form of a row id. */
export const isHex = (text: string): boolean => /^[0-9a-f]{32}$/i.test(text);
