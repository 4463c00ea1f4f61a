import { graphql } from "react-relay";
import type { ItemControl } from "./types";
import { UnavailableItem } from "./UnavailableItem";

graphql`
  fragment NumberType_itemResult on ItemResult {
    id
  }
`;

export const NumberType: ItemControl = () => <UnavailableItem />;
