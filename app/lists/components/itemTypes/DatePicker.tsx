import { graphql } from "react-relay";
import type { ItemControl } from "./types";
import { UnavailableItem } from "./UnavailableItem";

graphql`
  fragment DatePicker_itemResult on ItemResult {
    id
  }
`;

export const DatePicker: ItemControl = () => <UnavailableItem />;
