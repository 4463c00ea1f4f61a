import { graphql } from "relay-runtime";
import type { ItemResultRecord } from "../../items/components/records/itemResultRecord";
import type { propertyItem_property$data } from "./__generated__/propertyItem_property.graphql";

// What a work order asks, under the names that the row of an item reads.
graphql`
  fragment propertyItem_property on WorkOrderInstanceProperty {
    ...updateProperty_property @relay(mask: false)
    isMarkedNA
    resultPerson: propertyPerson {
      firstName
      lastName
    }
    itemTemplate: templateProperty {
      id
      type
      text: name
      isRequired
      isMultiResult
      displayOptionsInline: shouldDisplayOptionsInline
      itemOptionSet: optionSet {
        id
        itemOptions {
          id
          value
          localizedValues(languageCodes: $languageCodes) {
            languageCode
            localizedText
          }
          icon
          color
          isActive
        }
      }
    }
  }
`;

export type WorkOrderProperty = Omit<propertyItem_property$data, " $fragmentType"> &
  Partial<Pick<ItemResultRecord, "notes">> & {
    readonly instancePropertyHistory?: readonly unknown[] | null;
  };

type Template = NonNullable<ItemResultRecord["itemTemplate"]>;
type Known = Partial<Omit<ItemResultRecord, "itemTemplate">> & {
  readonly itemTemplate?: Partial<Template> | null;
};

/**
 * What an item's row, its controls and the number pad take. A work order has no units, limits, files or probes, so
 * everybody may type in what was measured.
 */
export const toItemResult = ({
  itemTemplate,
  instancePropertyHistory,
  ...property
}: WorkOrderProperty): ItemResultRecord => {
  const item: Known = {
    ...property,
    auditCount: instancePropertyHistory?.length,
    itemTemplate: itemTemplate && { ...itemTemplate, manualEntryEnabled: true },
  };
  return item as ItemResultRecord;
};
