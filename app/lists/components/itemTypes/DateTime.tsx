import { graphql } from "react-relay";
import type { ItemControl } from "./types";
import { UnavailableItem } from "./UnavailableItem";

graphql`
  fragment DateTime_itemResult on ItemResult {
    id
  }
`;

export const DateTime: ItemControl = () => <UnavailableItem />;
