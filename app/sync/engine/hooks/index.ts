import { fileHooks } from "./file";
import {
  itemTemplateHooks,
  listInstanceHooks,
  scenarioEventHooks,
  workflowInstanceHooks,
} from "./finishedData";
import { itemResultValueHooks } from "./itemResultValue";
import { mobileAppCommandHooks } from "./mobileAppCommand";
import { printerHooks } from "./printer";
import { sharedConstantHooks } from "./sharedConstant";
import type { SyncHooks } from "./types";

export type { ReceivedRow, SyncHooks } from "./types";

/** The hooks of each table that has some. */
export const syncHooks: Readonly<Record<string, SyncHooks | undefined>> = {
  File: fileHooks,
  ItemResultValue: itemResultValueHooks,
  ItemTemplate: itemTemplateHooks,
  ListInstance: listInstanceHooks,
  MobileAppCommand: mobileAppCommandHooks,
  Printer: printerHooks,
  ScenarioEvent: scenarioEventHooks,
  SharedConstant: sharedConstantHooks,
  WorkflowInstance: workflowInstanceHooks,
};
