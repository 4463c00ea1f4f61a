import { raw, type Sql, sql } from "../execution/sql";

/** Sorts the steps of a process. A step stays in its place with a new version, so the times of its first one count. */
export const stepOrder = (step: Sql): Sql => {
  const first = (column: string) => sql`(SELECT min(version.${raw(column)}) FROM WorkflowState version
    WHERE version.workflowParentId = ${step}.workflowParentId AND version.parentId = ${step}.parentId)`;
  return sql`${first("createTime")}, ${first("rowid")}`;
};
