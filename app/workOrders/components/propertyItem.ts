import { graphql } from "relay-runtime";
import type { ItemResultRecord } from "../../items/components/records/itemResultRecord";
import type { propertyItem_property$data } from "./__generated__/propertyItem_property.graphql";

// A work order's property, with the field names of an item in a list.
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
 * Turns a property into the item that rows, controls and the number pad take. Work orders have no units, limits, files
 * or probes, so everybody may type in a measured value.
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
