import { graphql } from "react-relay";
import type { ItemControl } from "./types";
import { UnavailableItem } from "./UnavailableItem";

graphql`
  fragment Photo_itemResult on ItemResult {
    id
  }
`;

export const Photo: ItemControl = () => <UnavailableItem />;
