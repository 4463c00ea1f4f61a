import { graphql } from "react-relay";
import type { ItemControl } from "./types";
import { UnavailableItem } from "./UnavailableItem";

graphql`
  fragment Asset_itemResult on ItemResult {
    id
  }
`;

export const Asset: ItemControl = () => <UnavailableItem />;
