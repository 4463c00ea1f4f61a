import { logGeneral } from "../../core/logging";
import { dbManager, type SqlRow } from "../../database";
import type { LocalError, LocalResult } from ".";
import type { FieldRun, Planned } from "./plan";
import type { Run } from "./template";

/** One message to the engine, and one state of the database for all fields. Null when a field failed. */
async function readTogether(fields: readonly FieldRun[]): Promise<readonly SqlRow[] | null> {
  if (fields.length < 2) return null;
  try {
    return await dbManager.runReadQuery(fields.map(({ statement }) => statement));
  } catch {
    return null;
  }
}

async function readAlone({ statement }: FieldRun): Promise<SqlRow | undefined> {
  try {
    const [row] = await dbManager.runReadQuery([statement]);
    return row;
  } catch (error) {
    logGeneral.error("READ_QUERY_ERROR", error);
    throw error;
  }
}

/** A field that fails leaves the others their answers. */
export async function runQuery(
  plan: readonly Planned[],
  run: Run,
  operationName: string,
): Promise<LocalResult> {
  const data: Record<string, unknown> = {};
  const errors: LocalError[] = [];
  const fail = ({ key, name }: Planned, error: unknown) => {
    const message = error instanceof Error ? error.message : String(error);
    logGeneral.error("FIELD_QUERY_ERROR", undefined, {
      "%error": `[${operationName}] ${message}, FIELD NAME: ${name}`,
    });
    errors.push({ message, path: [key] });
  };

  const started: { readonly field: Planned; readonly fieldRun: FieldRun }[] = [];
  for (const field of plan) {
    data[field.key] = null;
    try {
      if ("error" in field) throw field.error;
      started.push({ field, fieldRun: field.start(run) });
    } catch (error) {
      fail(field, error);
    }
  }

  const rows = await readTogether(started.map(({ fieldRun }) => fieldRun));
  for (const [at, { field, fieldRun }] of started.entries())
    try {
      data[field.key] = fieldRun.read(rows ? rows[at] : await readAlone(fieldRun));
    } catch (error) {
      fail(field, error);
    }
  return errors.length > 0 ? { data, errors } : { data };
}
