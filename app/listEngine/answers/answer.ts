/*
 * Turns a change to an item into the complete answer that it leaves behind, and tells whether that
 * amounts to an answer.
 */
import { getId } from "../../core/globalId";
import type { ItemResultChange } from "./types";

export interface Answer {
  readonly resultDouble: number | null;
  readonly resultText: string | null;
  readonly resultId: string | null;
  readonly resultIds: readonly string[];
  readonly isMarkedNA: boolean;
}

/** The answer after the change: one kind of value, "not applicable", or nothing. */
export function answerOf(change: ItemResultChange): Answer {
  const isMarkedNA = Boolean(change.isMarkedNA);
  // The mark wins over values sent along with it, which are dropped.
  if (isMarkedNA) return { resultDouble: null, resultText: null, resultId: null, resultIds: [], isMarkedNA };
  // The number 0 survives, but an empty text becomes null.
  return {
    resultDouble: change.resultDouble ?? null,
    resultText: change.resultText || null,
    resultId: getId(change.resultId),
    resultIds: (change.resultIds ?? []).flatMap((id) => getId(id) ?? []),
    isMarkedNA,
  };
}

/**
 * Comparing with null makes 0, a "no", count as an answer.
 */
export const hasAnswer = ({ resultDouble, resultText, resultId, resultIds, isMarkedNA }: Answer): boolean =>
  isMarkedNA || resultDouble !== null || resultText !== null || resultId !== null || resultIds.length > 0;
