import { getVariableValues } from "graphql";
import { toGlobalId } from "../app/core/globalId";
import { dbManager } from "../app/database";
import { executeLocal } from "../app/graphql/execution";
import { parseOperation } from "../app/graphql/execution/operation";
import { compileQuery } from "../app/graphql/execution/plan";
import { getSchema } from "../app/graphql/execution/schema";
import { enums } from "../app/graphql/types/enums";
import { CHECKLIST, openChecklists } from "./checklist";
import { readChecklistByHand } from "./checklistByHand";
import type { Comparison } from "./measure";
import { createPeer } from "./peer/checklist.js";

/** The part of the checklist screen's query that reads the list and its items. */
const text = `query Checklist($id: ID!) {
  listInstance(id: $id) {
    id instanceTitle deadlineTimestamp completionTimestamp
    itemResults {
      id completionTimestamp isDisplayed isSwept resultDouble resultText systemRecorded
      person { id firstName lastName }
      itemTemplate {
        id text type isRequired minValue maxValue
        itemOptionSet { id itemOptions { id value color } }
      }
    }
  }
}`;
const variables = { id: toGlobalId("ListInstance", CHECKLIST) };
const context = { personId: null, deviceId: null, locationId: null };

const askForChecklist = async () => (await executeLocal({ text, variables, context })).data;

/** Runs the work 30 times, since a single run is too short to be measured well. */
const manyTimes = (work: () => Promise<unknown>) => async () => {
  let last: unknown;
  for (let round = 0; round < 30; round++) last = await work();
  return last;
};

async function prepareNested() {
  const { close } = await openChecklists();
  return {
    product: { run: manyTimes(askForChecklist) },
    baseline: { run: manyTimes(readChecklistByHand) },
    close,
  };
}

async function prepareAgain() {
  const { close } = await openChecklists();
  const operation = parseOperation(text);
  const given = getVariableValues(getSchema(), operation.definition.variableDefinitions ?? [], variables);
  if (given.errors) throw given.errors[0];
  const [plan] = compileQuery(operation, given.variableValues);
  if (!plan || "error" in plan) throw new Error("The query has no plan");
  const started = plan.start({ variables: given.variableValues, context });
  return {
    product: { run: manyTimes(askForChecklist) },
    baseline: {
      run: manyTimes(async () => {
        const [row] = await dbManager.runReadQuery([started.statement]);
        return { listInstance: started.read(row) };
      }),
    },
    close,
  };
}

/** Compares with join-monster, which runs only in Node. */
async function preparePeer() {
  const { close } = await openChecklists();
  const ask = createPeer({
    itemTypes: enums.ItemTypeEnum,
    toGlobalId,
    read: (sql) => dbManager.runReadQuery(sql),
  });
  return {
    product: { run: askForChecklist },
    baseline: { run: () => ask(text, variables) },
    close,
  };
}

export const queries: readonly Comparison[] = [
  { path: "nested query", goal: { Node: 1.3, Chromium: 1.25 }, prepare: prepareNested },
  {
    path: "nested query, beside a general library",
    goal: { Node: 0.5 },
    prepare: preparePeer,
  },
  { path: "the same document again", goal: { Node: 1.05, Chromium: 1.05 }, prepare: prepareAgain },
];
