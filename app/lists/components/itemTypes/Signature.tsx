import { graphql } from "react-relay";
import type { ItemControl } from "./types";
import { UnavailableItem } from "./UnavailableItem";

graphql`
  fragment Signature_itemResult on ItemResult {
    id
  }
`;

export const Signature: ItemControl = () => <UnavailableItem />;
