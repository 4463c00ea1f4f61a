import { GraphQLError } from "graphql";
import { executeLocal } from "../execution";
import { getMutationResolver, type MutationResolver, requireId } from "./mutation";

interface ReadBack {
  readonly operation: string;
  readonly mutation: string;
  readonly text: string;
}

/** What a mutation has changed, as a query finds it now. */
async function readBack(
  { operation, mutation, text }: ReadBack,
  variables: Readonly<Record<string, unknown>>,
): Promise<Readonly<Record<string, unknown>>> {
  const { data, errors } = await executeLocal({ text, variables, context: { personId: null } });
  if (data && !errors) return data;
  const messages = (errors ?? []).map(({ message }) => message).join(", ");
  throw new GraphQLError(`Error running ${operation} in ${mutation} mutation: ${messages}`);
}

const changedLabel: ReadBack = {
  operation: "LabelQuery",
  mutation: "updateLabel",
  text: `query LabelQuery($id: ID!, $withTemplate: Boolean!) {
    label(id: $id) {
      id name isActive unit unitsOnHand templateVars
      category { id name color isActive }
      template @include(if: $withTemplate) { id isActive data templateVars glyphor }
    }
  }`,
};

interface UpdateLabelInput {
  readonly id: string;
  readonly unitsOnHand?: number | null;
  readonly locationId?: string | null;
}

const updateLabel = getMutationResolver<UpdateLabelInput>(async (input, _context, connection) => {
  const dateCodeId = requireId("Label", input.id);
  const locationId = input.locationId ? requireId("Location", input.locationId) : null;
  const unitsOnHand = input.unitsOnHand ?? null;
  const [labels, counts] = connection.getRepositories("DateCode", "DateCodeOnHand");
  if (!(await labels.exists({ id: dateCodeId }))) throw new GraphQLError("There is no such label");

  if (await counts.exists({ dateCodeId })) counts.update({ dateCodeId, active: 1, unitsOnHand });
  else counts.create({ dateCodeId, unitsOnHand, locationId });
  await counts.save();

  const { id } = input;
  const { label } = await readBack(changedLabel, { id, withTemplate: true });
  // A label whose template is gone is not found together with its template.
  return label ? { label } : readBack(changedLabel, { id, withTemplate: false });
});

const changedFormulas: ReadBack = {
  operation: "LabelPrepContentQuery",
  mutation: "resetPrepList",
  text: `query LabelPrepContentQuery($filter: PrepListFormulasFilter) {
    prepListFormulas(filter: $filter) {
      id minUnits sales numUnits round
      label { id name unit unitsOnHand }
    }
  }`,
};

const resetPrepList = getMutationResolver<{ readonly prepListId: string }>(
  async ({ prepListId }, _context, connection) => {
    const id = requireId("PrepList", prepListId);
    const [formulas, counts] = connection.getRepositories("PrepListFormula", "DateCodeOnHand");
    const labels = await formulas.find({ where: { prepListId: id }, select: ["dateCodeId"] });
    const dateCodeIds = labels.map(({ dateCodeId }) => dateCodeId ?? "");
    await counts.updateWhere({
      changes: { unitsOnHand: null },
      where: { dateCodeId: { in: dateCodeIds } },
    });
    await counts.save();
    return readBack(changedFormulas, { filter: { prepListId } });
  },
);

interface UpdatePrepListSalesInput {
  readonly id: string;
  readonly salesRevenue?: number | null;
  readonly updateAll?: boolean | null;
}

const updatePrepListSales = getMutationResolver<UpdatePrepListSalesInput>(
  async ({ id, salesRevenue = null, updateAll }, _context, connection) => {
    const prepLists = connection.getRepository("PrepList");
    const where = updateAll ? { active: 1 } : { id: requireId("PrepList", id) };
    const changed = await prepLists.find({ where, select: ["id"] });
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
} satisfies Record<string, MutationResolver>;
