/*
 * Writes unit counts of labels and sales figures of prep lists. A label is a row of DateCode and
 * its count a row of DateCodeOnHand, joined by dateCodeId. The two mutations that touch counts
 * save first and then answer through a query, so the payload shows what is stored; the one for
 * sales builds its answer from the rows it found.
 */
import { GraphQLError } from "graphql";
import { graphql, type GraphQLTaggedNode } from "relay-runtime";
import { nowInSeconds } from "../../core/time";
import type { ResetPrepListInput, UpdateLabelInput, UpdatePrepListSalesInput } from "../schema/inputs";
import { getMutationResolver, type MutationResolvers, requireId } from "./mutation";
import { readBack } from "./readBack";

/** Reads the label that was written. When that fails, the mutation still counts as done. */
const readChanged = (
  mutation: string,
  operation: string,
  query: GraphQLTaggedNode,
  variables: Readonly<Record<string, unknown>>,
) =>
  readBack(query, variables).catch((error: Error) => {
    // The message names the query and the mutation, so that a failed read can be told from a
    // failed write.
    throw new GraphQLError(`Error running ${operation} in ${mutation} mutation: ${error.message}`);
  });

const LABEL = graphql`
  query labelsChangedLabelQuery($id: ID!, $withTemplate: Boolean!) {
    label(id: $id) {
      id
      name
      isActive
      unit
      unitsOnHand
      templateVars
      category {
        id
        name
        color
        isActive
      }
      template @include(if: $withTemplate) {
        id
        isActive
        data
        templateVars
        glyphor
      }
    }
  }
`;

const readLabel = (id: string, withTemplate: boolean) =>
  readChanged("updateLabel", "LabelQuery", LABEL, { id, withTemplate });

/**
 * Stores a count for one label. A missing unitsOnHand is stored as null, which clears the count.
 */
const updateLabel = getMutationResolver<UpdateLabelInput>(async (input, _context, connection) => {
  const dateCodeId = requireId("Label", input.id);
  const locationId = input.locationId ? requireId("Location", input.locationId) : null;
  const unitsOnHand = input.unitsOnHand ?? null;
  const [labels, counts] = connection.getRepositories("DateCode", "DateCodeOnHand");
  if (!(await labels.exists({ id: dateCodeId }))) throw new GraphQLError("There is no such label");

  // Setting active brings back a row that was switched off, and updateTime moves on even if the
  // number is the same, because people see when food was last counted.
  const changes = { active: 1, unitsOnHand, updateTime: nowInSeconds() };
  await counts.updateOrCreate({ dateCodeId }, changes, { locationId });
  await counts.save();

  // A label whose template is gone is only found without asking for the template.
  const { label } = await readLabel(input.id, true);
  return label ? { label } : readLabel(input.id, false);
});

const FORMULAS = graphql`
  query labelsFormulasQuery($filter: PrepListFormulasFilter) {
    prepListFormulas(filter: $filter) {
      id
      minUnits
      sales
      numUnits
      round
      label {
        id
        name
        unit
        unitsOnHand
      }
    }
  }
`;

/**
 * Clears the counts of all labels that the formulas of a prep list name. The count belongs to the
 * label, so another prep list with the same label sees it cleared too.
 */
const resetPrepList = getMutationResolver<ResetPrepListInput>(
  async ({ prepListId }, _context, connection) => {
    const id = requireId("PrepList", prepListId);
    const [formulas, counts] = connection.getRepositories("PrepListFormula", "DateCodeOnHand");
    const labels = await formulas.find({ where: { prepListId: id }, select: ["dateCodeId"] });
    const dateCodeIds = labels.map(({ dateCodeId }) => dateCodeId ?? "");
    // The rows stay and lose their number; updateTime is set as for a count.
    await counts.updateWhere({
      changes: { unitsOnHand: null, updateTime: nowInSeconds() },
      where: { dateCodeId: { in: dateCodeIds } },
    });
    await counts.save();
    // The filter takes the global id as it came in, not the decoded one used for the tables.
    return readChanged("resetPrepList", "LabelPrepContentQuery", FORMULAS, { filter: { prepListId } });
  },
);

/**
 * Sets the sales of one prep list or, with updateAll, of each active one. Leaving out salesRevenue
 * stores null.
 */
const updatePrepListSales = getMutationResolver<UpdatePrepListSalesInput>(
  async ({ id, salesRevenue = null, updateAll }, _context, connection) => {
    const prepLists = connection.getRepository("PrepList");
    // With updateAll the id is not even decoded.
    const where = updateAll ? { active: 1 } : { id: requireId("PrepList", id) };
    const changed = await prepLists.find({ where, select: ["id"] });
    // No active prep list is no error when all are asked for; the answer is then an empty list.
    if (!updateAll && changed.length === 0) throw new GraphQLError("There is no such prep list");
    for (const prepList of changed) prepLists.update({ ...prepList, salesRevenue });
    await prepLists.save();
    return { prepLists: changed.map((prepList) => ({ ...prepList, salesRevenue })) };
  },
);

export const labelMutations = {
  updateLabel,
  resetPrepList,
  updatePrepListSales,
} satisfies MutationResolvers;
