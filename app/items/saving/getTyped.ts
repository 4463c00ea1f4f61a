import type { ChangedItem, ItemChanges } from "./types";

/** What somebody has typed. A signature's text is left out, since it consists of numbers. */
export const getTyped = (
  { itemTemplate }: Pick<ChangedItem, "itemTemplate">,
  { resultText, resultDouble }: ItemChanges,
): string | null | undefined => {
  const type = itemTemplate?.type;
  if (type === "SIGNATURE") return undefined;
  return type === "NUMBER" || type === "MEASUREMENT" ? resultDouble?.toString() : resultText;
};
