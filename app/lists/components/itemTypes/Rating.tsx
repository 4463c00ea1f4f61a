import { graphql } from "react-relay";
import type { ItemControl } from "./types";
import { UnavailableItem } from "./UnavailableItem";

graphql`
  fragment Rating_itemResult on ItemResult {
    id
  }
`;

export const Rating: ItemControl = () => <UnavailableItem />;
