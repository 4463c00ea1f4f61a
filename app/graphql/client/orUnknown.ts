import { isAnswerLost } from "../../http/isAnswerLost";
import type { SaveFailure } from "./useSave";

/** Says `unknown` in place of the failure when the server may have done it all the same. */
export const orUnknown =
  (text: SaveFailure["text"], unknown: string): SaveFailure["text"] =>
  (error) => {
    if (isAnswerLost(error)) return unknown;
    return typeof text === "string" ? text : text(error);
  };
