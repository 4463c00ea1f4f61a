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
/** The most labels that the category of those that are printed often has. */
export const FREQUENTLY_PRINTED_CATEGORY_LIMIT = 35;

/** No category of the location: it shows what people print most. */
const getFrequentlyPrinted = (): LabelCategory => ({
  id: FREQUENTLY_PRINTED_ID,
  name: t("Frequently Printed"),
  color: "b7b7b7",
});

export const isUtilityCategory = ({ name }: LabelCategory): boolean => name === UTILITY_CATEGORY_NAME;

interface Organized {
  readonly categories?: readonly LabelCategory[] | null;
  readonly showFrequentlyPrinted: boolean;
  readonly showUtilityLabels: boolean;
}

/** In the order in which people choose from them. */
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
