import { graphql } from "react-relay";
import type { ItemControl } from "./types";
import { UnavailableItem } from "./UnavailableItem";

graphql`
  fragment EmployeeSelect_itemResult on ItemResult {
    id
  }
`;

export const EmployeeSelect: ItemControl = () => <UnavailableItem />;
