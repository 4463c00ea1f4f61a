import { graphql } from "react-relay";
import type { ItemControl } from "./types";
import { UnavailableItem } from "./UnavailableItem";

graphql`
  fragment Measurement_itemResult on ItemResult {
    id
  }
`;

graphql`
  fragment Measurement_listInstance on ListInstance {
    id
  }
`;

export const Measurement: ItemControl = () => <UnavailableItem />;
