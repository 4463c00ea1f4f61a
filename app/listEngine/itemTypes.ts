import { enumOf } from "../core/records/enumOf";

/** The types of items by the names that operations give them. SQL compares the stored codes of `ItemType`. */
export const ITEM_TYPES = enumOf(
  "CHECKMARK",
  "SUBTITLE",
  "RATING_1_5",
  "RATING_1_10",
  "SHORT_ENTRY",
  "FREE_RESPONSE",
  "MEASUREMENT",
  "YES_NO",
  "SIGNATURE",
  "TEXT",
  "MULTIPLE_CHOICE",
  "EMPLOYEE",
  /** Never stored; screens take it for EMPLOYEE. */
  "PERSON",
  "DATE",
  "TIME",
  "DATE_TIME",
  "QR_CODE",
  "BARCODE",
  "PHOTO",
  "SUB_LIST",
  "RATING_CUSTOM",
  "FORMULA",
  "STOPWATCH",
  "NUMBER",
  "ASSETS",
);
export type ItemTypeName = keyof typeof ITEM_TYPES;

/** The fields of an item result that hold the answer. */
export const itemResultType = {
  RESULT_DOUBLE: "resultDouble",
  RESULT_TEXT: "resultText",
  RESULT_ITEM_OPTION: "resultItemOption",
  RESULT_PERSON: "resultPerson",
  RESULT_COMPANY_FILE: "resultCompanyFile",
} as const;

/** Where the answer of a scored item is found, and with what of a score it is compared. */
export const ITEM_SCORE_MAP = {
  YES_NO: { resultKey: "resultDouble", scoreKey: "resultDouble" },
  RATING_1_5: { resultKey: "resultDouble", scoreKey: "resultDouble" },
  RATING_1_10: { resultKey: "resultDouble", scoreKey: "resultDouble" },
  MULTIPLE_CHOICE: { resultKey: "resultItemOption.id", scoreKey: "itemOption.id" },
} as const;

export const checkIfTypeSupportsScoring = (type: string | null | undefined): boolean =>
  Object.hasOwn(ITEM_SCORE_MAP, type ?? "");

export interface DefaultScore {
  readonly resultDouble: number;
  readonly score: number;
}

/** Each answer scores its own number, or all of them the given score. Two answers are no and yes: 0 and 1. */
export const generateDefaultScores = (
  count: number,
  score: number | false = false,
): readonly DefaultScore[] =>
  Array.from({ length: count }, (_, at) => {
    const resultDouble = count === 2 ? at : at + 1;
    return { resultDouble, score: score === false ? resultDouble : score };
  });

const ANSWERS: Readonly<Record<string, number | undefined>> = { YES_NO: 2, RATING_1_5: 5, RATING_1_10: 10 };

/** Null for a type whose answers have no numbers. */
export function getDefaultScoresByType(
  type: string,
  score: number | false = false,
): readonly DefaultScore[] | null {
  const count = ANSWERS[type];
  return count === undefined ? null : generateDefaultScores(count, score);
}

export const checkAllScoresArePopulated = (
  rows: readonly { readonly score?: number | null }[] = [],
): boolean => rows.length > 0 && rows.every(({ score }) => score != null);
