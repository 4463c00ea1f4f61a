import { GraphQLError } from "graphql";
import { ItemType } from "../../database/entities/itemTemplates";
import { parseId } from "../execution/ids";

/** What decides which values a property of a work order takes. */
export interface PropertyKind {
  readonly type: number;
  readonly isMultiResult: number | null;
}

type ResultKey = "photos" | "resultIds" | "resultId" | "resultText" | "resultDouble";

/** The field in which the checklist engine takes the value of a property. */
export function getResultKeyByType({ type, isMultiResult }: PropertyKind, value: unknown): ResultKey {
  switch (type) {
    case ItemType.Photo:
      return "photos";
    case ItemType.Employee:
      // People are chosen one at a time, also where there could be several.
      return isMultiResult && !isText(value) ? "resultIds" : "resultId";
    case ItemType.MultipleChoice:
      return isMultiResult ? "resultIds" : "resultId";
    case ItemType.Assets:
      return "resultIds";
    case ItemType.ShortEntry:
    case ItemType.FreeResponse:
    case ItemType.Signature:
      return "resultText";
    default:
      return "resultDouble";
  }
}

const chosenTypes: Readonly<Record<number, string>> = {
  [ItemType.Employee]: "Person",
  [ItemType.MultipleChoice]: "ItemOption",
  [ItemType.Assets]: "AssetInstance",
};

const isText = (value: unknown): value is string => typeof value === "string";
const isObject = (value: unknown) => typeof value === "object" && value !== null;

/** The schema lets any value through, since only the property's type says what it has to be. */
export function checkValue(key: ResultKey, value: unknown, property: PropertyKind): void {
  const isChoice = (id: unknown) => isText(id) && parseId(id)?.type === chosenTypes[property.type];
  const isValid = {
    photos: () => Array.isArray(value) && value.every(isObject),
    resultIds: () => Array.isArray(value) && value.every(isChoice),
    resultId: () => isChoice(value),
    resultText: () => isText(value),
    resultDouble: () => typeof value === "number",
  }[key]();
  if (!isValid) throw new GraphQLError("The property takes no such value");
}

export const isNothing = (value: unknown): boolean =>
  value === null || value === undefined || value === "" || (Array.isArray(value) && value.length === 0);
