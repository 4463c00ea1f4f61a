import { graphql } from "react-relay";
import type { ItemControl } from "./types";
import { UnavailableItem } from "./UnavailableItem";

graphql`
  fragment Formula_itemResult on ItemResult {
    id
  }
`;

export const Formula: ItemControl = () => <UnavailableItem />;
