import type { ComponentType } from "react";
import { graphql } from "react-relay";
import type { ItemRules } from "../../engine/items";
import type { ItemResultRecord } from "./itemResultRecord";
import type { ListInstanceRecord } from "./listInstanceRecord";

graphql`
  fragment CorrectiveAction_itemResult on ItemResult {
    id
  }
`;

graphql`
  fragment CorrectiveAction_listInstance on ListInstance {
    id
  }
`;

interface Props {
  readonly itemResult: ItemResultRecord;
  readonly listInstance: ListInstanceRecord;
  readonly rules: ItemRules;
  readonly isReadOnly: boolean;
  readonly goToListInstance: (listInstanceId: string) => void;
}

/** The list that an answer called for, and how far it has come. */
export const CorrectiveAction: ComponentType<Props> = () => null;
