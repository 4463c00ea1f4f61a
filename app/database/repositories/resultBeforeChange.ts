import type { SqlStatement } from "../../platform/sqlite";
import type { ItemResult } from "../entities";
import type { RowOf } from "../entities/declare";

/** An answer as it stands before a change, for the record of what was there. */
export type ResultBeforeChange = Pick<
  RowOf<typeof ItemResult>,
  | "personId"
  | "resultId"
  | "resultDouble"
  | "resultText"
  | "isMarkedNA"
  | "assignmentId"
  | "itemTemplateId"
  | "updateTime"
  | "systemRecorded"
> & {
  readonly listInstanceId: string | null;
  readonly itemCompletionTimeOld: number | null;
  readonly listCompletionTimeOld: number | null;
  readonly hideComplete: number | null;
  readonly peripheralIdOld: string | null;
};

/** Work orders have the same columns as checklists. */
const LISTS = { ItemResult: "ListInstance", WorkOrderInstanceProperty: "WorkOrderInstance" } as const;

export const readResultBeforeChange = (results: keyof typeof LISTS, id: string): SqlStatement => [
  `SELECT result.personId, result.resultId, result.resultDouble, result.resultText, result.isMarkedNA,
     result.assignmentId, result.itemTemplateId, result.updateTime, result.systemRecorded,
     result.completionTime AS itemCompletionTimeOld, list.id AS listInstanceId,
     list.completionTime AS listCompletionTimeOld, list.hideComplete, Peripheral.id AS peripheralIdOld
   FROM ${results} result
   LEFT JOIN ItemResultHasPeripheral ON ItemResultHasPeripheral.itemResultId = result.id
   LEFT JOIN Peripheral ON Peripheral.id = ItemResultHasPeripheral.peripheralId
   LEFT JOIN ${LISTS[results]} list ON list.id = result.listInstanceId
   WHERE result.id = ?`,
  [id],
];
