import type { ComponentType } from "react";
import type { StyleProp, ViewStyle } from "react-native";
import { graphql } from "react-relay";
import type { ItemResultRecord } from "./itemResultRecord";

graphql`
  fragment FileWidget_itemResult on ItemResult {
    itemTemplate {
      companyFile {
        id
        name
        fileExtension
        fileURI
        html
      }
    }
  }
`;

/** A picture, film or document that explains an item. */
export type ItemFile = NonNullable<ItemResultRecord["itemTemplate"]>["companyFile"];

interface Props {
  readonly file: ItemFile;
  readonly style?: StyleProp<ViewStyle>;
}

/** Opens the file that explains an item. */
export const FileWidget: ComponentType<Props> = () => null;
