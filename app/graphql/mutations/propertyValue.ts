import { GraphQLError } from "graphql";
import { ItemType } from "../../database/entities/itemTemplates";
import { parseId } from "../execution/ids";

/** The settings of a work order's property that decide which values it takes. */
export interface PropertyKind {
  readonly type: number;
  readonly isMultiResult: number | null;
}

type ResultKey = "photos" | "resultIds" | "resultId" | "resultText" | "resultDouble";

/** The field in which the checklist engine takes the property's value. */
export function getResultKeyByType({ type, isMultiResult }: PropertyKind, value: unknown): ResultKey {
  switch (type) {
    case ItemType.Photo:
      return "photos";
    case ItemType.Employee:
      // People are sent one by one, also for a property that takes several.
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

/** Refuses a value of the wrong kind: the schema lets any through, since only the property's type decides. */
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
