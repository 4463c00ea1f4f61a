/*
 * Reads a set of options from the server and reduces it to those that can be chosen now. A missing
 * or inactive set gives an empty list, and inactive options are dropped.
 */
import { graphql } from "react-relay";
import { executeGraphQL } from "../../../graphql/execution/executeGraphQL";
import type { ChosenOption } from "../state/inputs";
import type { optionSetQuery as Operation } from "./__generated__/optionSetQuery.graphql";

export const optionSetQuery = graphql`
  query optionSetQuery($id: ID!, $mode: ModeInput) {
    labelOptionSet(id: $id, mode: $mode) {
      id
      isActive
      options {
        id
        name
        value
        isActive
      }
    }
  }
`;

/** What people can choose now, as labels get it. */
export const getOffered = ({ labelOptionSet }: Operation["response"]): readonly ChosenOption[] =>
  ((labelOptionSet?.isActive && labelOptionSet.options) || [])
    .filter(({ isActive }) => isActive)
    .map(({ id, name, value }) => ({ id, value: value ?? "", name: name ?? value ?? "" }));

/**
 * Rejects if the answer has no data, with the first error's message if there is one. An empty list
 * therefore means that nothing is offered, not that reading failed.
 */
export async function readOffered(id: string): Promise<readonly ChosenOption[]> {
  const { data, errors } = await executeGraphQL<Operation>(optionSetQuery, { id });
  if (!data) throw new Error(errors?.[0]?.message ?? "The options could not be read");
  return getOffered(data);
}
