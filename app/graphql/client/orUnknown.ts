import { isAnswerLost } from "../../http/isAnswerLost";
import type { SaveFailure, WithoutRetry } from "./useSave";

/** The text for a failed save, or `unknown` when the answer got lost and the server may have saved it. */
export const orUnknown =
  (text: SaveFailure["text"], unknown: string) =>
  (error: Error): string | WithoutRetry | null => {
    if (isAnswerLost(error)) return unknown;
    return typeof text === "string" ? text : text(error);
  };
