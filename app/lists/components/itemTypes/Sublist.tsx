import { graphql } from "react-relay";
import type { ItemControl } from "./types";
import { UnavailableItem } from "./UnavailableItem";

graphql`
  fragment Sublist_itemResult on ItemResult {
    subList {
      id
    }
  }
`;

export const Sublist: ItemControl = () => <UnavailableItem />;
