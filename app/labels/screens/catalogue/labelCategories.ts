import { graphql } from "relay-runtime";
import { t } from "../../../core/translator";
import { UTILITY_CATEGORY_NAME } from "../../utilityLabels/populateUtilityLabels";

export const labelCategoriesQuery = graphql`
  query labelCategoriesQuery($mode: ModeInput!, $order: LabelCategoriesOrder) {
    labelCategories(mode: $mode, order: $order) {
      id
      name
      color
    }
  }
`;

export interface LabelCategory {
  readonly id: string;
  readonly name?: string | null;
  /** Hex digits. */
  readonly color?: string | null;
}

export const FREQUENTLY_PRINTED_ID = "frequently-printed-category";
/** The most labels in the category "Frequently Printed". */
export const FREQUENTLY_PRINTED_CATEGORY_LIMIT = 35;

/** A category that isn't stored: it shows the labels that people print most. */
const getFrequentlyPrinted = (): LabelCategory => ({
  id: FREQUENTLY_PRINTED_ID,
  name: t("Frequently Printed"),
  color: "b7b7b7",
});

export const isUtilityCategory = ({ name }: Pick<LabelCategory, "name">): boolean =>
  name === UTILITY_CATEGORY_NAME;

/** As people read it. The utility labels' category is stored in English, by which it is recognised. */
export const getCategoryName = (category: Pick<LabelCategory, "name">): string =>
  isUtilityCategory(category) ? t("Utility Labels") : (category.name ?? "");

interface Organized {
  readonly categories?: readonly LabelCategory[] | null;
  readonly showFrequentlyPrinted: boolean;
  readonly showUtilityLabels: boolean;
}

/** All categories in the order of the screen. */
export const organizeLabelCategories = ({
  categories,
  showFrequentlyPrinted,
  showUtilityLabels,
}: Organized): readonly LabelCategory[] => {
  if (!categories) return [];
  return [
    ...(showFrequentlyPrinted ? [getFrequentlyPrinted()] : []),
    ...categories.filter((category) => !isUtilityCategory(category)),
    ...(showUtilityLabels ? categories.filter(isUtilityCategory) : []),
  ];
};
