/*
 * Feeds the prep screen and saves what is entered there. `usePrepListItems` runs a live query for
 * one list's formulas and turns each one that still has a label into an item, using the sales
 * revenue its caller passes in. `usePrepListEntries` offers the three mutations that change counts
 * and sales. The two hooks share no state of their own: the mutations ask for ids along with the
 * changed fields, so Relay can merge an answer into the records that the query has read.
 */
import { useSelector } from "react-redux";
import { graphql } from "relay-runtime";
import { toGlobalId } from "../../../core/globalId";
import { t } from "../../../core/translator";
import { useLiveQuery, useSave } from "../../../graphql/client";
import { selectLocationId } from "../../../state/auth/deviceAuth";
import type { usePrepList_OnHandMutation } from "./__generated__/usePrepList_OnHandMutation.graphql";
import type { usePrepList_SalesMutation } from "./__generated__/usePrepList_SalesMutation.graphql";
import type { usePrepList_StartOverMutation } from "./__generated__/usePrepList_StartOverMutation.graphql";
import type { usePrepListQuery } from "./__generated__/usePrepListQuery.graphql";
import { derivePrepListItemFromFormula } from "./prepQuantities";

const formulasQuery = graphql`
  query usePrepListQuery($filter: PrepListFormulasFilter, $mode: ModeInput!) {
    prepListFormulas(filter: $filter, mode: $mode) {
      id
      minUnits
      numUnits
      sales
      shouldPrint
      round
      label {
        id
        unit
        name
        unitsOnHand
        countedTimestamp
        requiresInput
        product {
          id
          name
        }
        template {
          id
          requiresInput
          requiresAuth
        }
      }
    }
  }
`;

const onHandMutation = graphql`
  mutation usePrepList_OnHandMutation($input: UpdateLabelInput!) {
    updateLabel(input: $input) {
      label {
        id
        unitsOnHand
      }
    }
  }
`;

/**
 * Asks for the count of each label again, as one reset changes many labels and the records on the
 * device would otherwise keep their old counts.
 */
const startOverMutation = graphql`
  mutation usePrepList_StartOverMutation($input: ResetPrepListInput!) {
    resetPrepList(input: $input) {
      prepListFormulas {
        id
        label {
          id
          unitsOnHand
        }
      }
    }
  }
`;

/**
 * The revenue comes back on the prep lists, not on the formulas. Items use it only once the caller
 * passes a `PrepList` with the new number.
 */
const salesMutation = graphql`
  mutation usePrepList_SalesMutation($input: UpdatePrepListSalesInput!) {
    updatePrepListSales(input: $input) {
      prepLists {
        id
        salesRevenue
      }
    }
  }
`;

export interface PrepList {
  /** A global id. */
  readonly id: string;
  /**
   * Left out or null, it reaches the calculation as null: the default in `usePrepListItems`
   * replaces only undefined, and null passes through as it is.
   */
  readonly salesRevenue?: number | null;
}

type Formula = NonNullable<usePrepListQuery["response"]["prepListFormulas"]>[number];

/** The label may have been deleted. */
const hasLabel = (formula: Formula): formula is Formula & { readonly label: NonNullable<Formula["label"]> } =>
  Boolean(formula.label);

/** The products of a prep list, with the units still to be prepped. */
export const usePrepListItems = ({ id, salesRevenue = null }: PrepList) => {
  const query = useLiveQuery<usePrepListQuery>(formulasQuery, { filter: { prepListId: id } });
  // Undefined as long as there is no answer, but an empty array if no formula has a label. Of
  // three formulas with one deleted label, two items remain.
  const items = query.data?.prepListFormulas?.flatMap((formula) =>
    hasLabel(formula) ? derivePrepListItemFromFormula(formula, salesRevenue) : [],
  );
  return { query, items };
};

export type PrepListItem = NonNullable<ReturnType<typeof usePrepListItems>["items"]>[number];

/** Saves what people enter for a prep list. Each function tells whether it was saved. */
export const usePrepListEntries = ({ id }: PrepList) => {
  const locationId = toGlobalId("Location", useSelector(selectLocationId) ?? "");
  const { save: saveOnHand } = useSave(
    (commit, labelId: string, unitsOnHand: number) =>
      commit<usePrepList_OnHandMutation>({
        mutation: onHandMutation,
        variables: { id: labelId, unitsOnHand, locationId },
      }),
    {
      isTap: true,
      // A count belongs to one label, so the save is tied to that label's id. Sales and the reset
      // concern the whole list and name nothing here.
      about: (labelId) => labelId,
      event: "PREP_ON_HAND_NOT_SAVED",
      text: t("The count could not be saved."),
    },
  );
  const { save: saveSales } = useSave(
    (commit, salesRevenue: number, updateAll: boolean) =>
      commit<usePrepList_SalesMutation>({
        mutation: salesMutation,
        variables: { id, salesRevenue, updateAll },
      }),
    { isTap: true, event: "PREP_SALES_NOT_SAVED", text: t("The sales could not be saved.") },
  );
  const { save: startOver } = useSave(
    (commit) =>
      commit<usePrepList_StartOverMutation>({
        mutation: startOverMutation,
        variables: { prepListId: id },
      }),
    { event: "PREP_LIST_NOT_RESET", text: t("The counts could not be removed.") },
  );
  return { saveOnHand, saveSales, startOver };
};
