import type { ComponentType } from "react";
import { graphql } from "react-relay";
import type { ItemResultRecord } from "./itemResultRecord";

graphql`
  fragment ItemMenuContainer_itemResult on ItemResult {
    id
  }
`;

interface Props {
  readonly itemResult: ItemResultRecord;
  readonly open: boolean;
  readonly onSetMenuVisible: (visible: boolean) => void;
}

/** What else can be done with an item. */
export const ItemMenuContainer: ComponentType<Props> = () => null;
