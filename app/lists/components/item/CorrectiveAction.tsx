import type { ComponentType } from "react";
import { graphql } from "react-relay";
import type { ItemRules } from "../../engine/items";
import type { ItemResultRecord } from "./itemResultRecord";

graphql`
  fragment CorrectiveAction_itemResult on ItemResult {
    id
  }
`;

interface Props {
  readonly itemResult: ItemResultRecord;
  readonly rules: ItemRules;
  readonly listInstanceIsComplete: boolean;
  readonly isReadOnly: boolean;
  readonly goToListInstance: (listInstanceId: string) => void;
}

/** The list that an answer called for, and how far it has come. */
export const CorrectiveAction: ComponentType<Props> = () => null;
