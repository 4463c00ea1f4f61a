/*
 * Finds the active checklists that measure with a given sensor, and words how many items do so.
 * `getLinkedLists` first narrows each list to its matching items, then drops lists left with none,
 * and counts from what remains.
 */
import { t } from "../../../../core/translator";
import type { DetailsTab_online_Query as ListsQuery } from "../panels/__generated__/DetailsTab_online_Query.graphql";

type List = NonNullable<ListsQuery["response"]["listTemplates"]>[number];

interface LinkedList {
  readonly id: string;
  readonly name: string;
  /** The texts of the items that use the sensor's temperature. */
  readonly items: readonly string[];
}

export interface LinkedLists {
  readonly itemCount: number;
  readonly lists: readonly LinkedList[];
}

/** The checklists with items that use the sensor. */
export const getLinkedLists = (listTemplates: readonly List[], sensorId: string): LinkedLists => {
  const lists = listTemplates
    .filter(({ isActive }) => isActive)
    .map(({ id, title, itemTemplates }) => {
      // An item without a zone or device yields `undefined` here and so never matches.
      const measured = (itemTemplates ?? []).filter(
        ({ type, sensorZone }) => type === "MEASUREMENT" && sensorZone?.device?.id === sensorId,
      );
      return { id, name: title ?? "", measured };
    })
    .filter(({ measured }) => measured.length > 0);
  // Counts distinct item ids: an item found in two lists adds one to the count, but its text
  // appears under both.
  return {
    itemCount: new Set(lists.flatMap(({ measured }) => measured.map(({ id }) => id))).size,
    lists: lists.map(({ id, name, measured }) => ({
      id,
      name,
      items: measured.map(({ text }) => text ?? ""),
    })),
  };
};

/**
 * Zero gives "None" rather than a plural form with 0.
 */
export const getItemCountText = (count: number): string =>
  count > 0 ? t({ one: "Used by %{count} item", other: "Used by %{count} items" }, { count }) : t("None");
