import { graphql } from "react-relay";
import type { ItemControl } from "./types";
import { UnavailableItem } from "./UnavailableItem";

graphql`
  fragment QrBarcode_itemResult on ItemResult {
    id
  }
`;

export const QrBarcode: ItemControl = () => <UnavailableItem />;
