import { graphql } from "react-relay";
import type { ItemControl } from "./types";
import { UnavailableItem } from "./UnavailableItem";

graphql`
  fragment MultipleChoice_itemResult on ItemResult {
    id
  }
`;

export const MultipleChoice: ItemControl = () => <UnavailableItem />;
