import { graphql } from "react-relay";
import type { ItemControl } from "./types";
import { UnavailableItem } from "./UnavailableItem";

graphql`
  fragment StopWatchContainer_itemResult on ItemResult {
    id
  }
`;

export const StopWatchContainer: ItemControl = () => <UnavailableItem />;
