/*
 * Builds the order and the filters with which a grid asks for labels and batches. The frequently
 * printed category has variables of its own; otherwise a search text or else the category decides.
 */
import { getId } from "../../../core/globalId";
import { isFeatureEnabled } from "../../../state/featureToggles";
import { type SortType, sortTypes } from "../../state/labels";
import { FREQUENTLY_PRINTED_CATEGORY_LIMIT, FREQUENTLY_PRINTED_ID } from "./labelCategories";

export const selectAreLabelsInBatchesHidden = isFeatureEnabled(
  "MOBILE_SHOW_LABELS_BELONGING_TO_BATCHES",
  "MOBILE_SHOW_LABELS_BELONGING_TO_BATCHES_OVERRIDE",
);

interface Wanted {
  readonly categoryId?: string;
  readonly searchString: string;
  readonly sortType?: SortType;
  readonly hideLabelsInBatches: boolean;
  readonly roles: readonly { readonly id: string }[];
}

/** The variables for the query of a grid. */
export function getGridVariables({ categoryId, searchString, sortType, hideLabelsInBatches, roles }: Wanted) {
  const byName = { productName: "asc" };
  const byPrints = { ...byName, frequentlyPrinted: "desc" };
  const search = searchString.trim();
  // This id exists only in the app, so it isn't sent as a category. The person's roles and a limit
  // narrow the labels instead, and sortType has no effect. A role for which getId gives null or
  // undefined is dropped by flatMap.
  if (categoryId === FREQUENTLY_PRINTED_ID)
    return {
      order: byPrints,
      filter: {
        ...(search && { productName: search }),
        labelCategoryIds: null,
        excludeLabelsInBatches: hideLabelsInBatches,
        personRoleIds: roles.flatMap(({ id }) => getId(id) ?? []),
        restrictByCategoryRole: true,
      },
      batchFilter: { ...(search && { search }), categoryIds: [] },
      first: FREQUENTLY_PRINTED_CATEGORY_LIMIT,
    };
  const categoryIds = categoryId ? [categoryId] : [];
  // A search text replaces the category rather than narrowing it: " soup " gives the productName
  // "soup" and no labelCategoryIds.
  return {
    order: sortType === sortTypes.FrequentlyPrinted ? byPrints : byName,
    filter: {
      ...(search ? { productName: search } : { labelCategoryIds: categoryIds }),
      excludeLabelsInBatches: hideLabelsInBatches,
    },
    batchFilter: search ? { search } : { categoryIds },
  };
}
