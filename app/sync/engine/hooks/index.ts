import {
  itemTemplateHooks,
  listInstanceHooks,
  scenarioEventHooks,
  workflowInstanceHooks,
} from "./finishedData";
import type { SyncHooks } from "./types";

export type { ReceivedRow, SyncHooks } from "./types";

/** By table, one line each. Most tables have none. */
export const syncHooks: Readonly<Record<string, SyncHooks | undefined>> = {
  ItemTemplate: itemTemplateHooks,
  ListInstance: listInstanceHooks,
  ScenarioEvent: scenarioEventHooks,
  WorkflowInstance: workflowInstanceHooks,
};
