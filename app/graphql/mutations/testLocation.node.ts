import { afterAll, beforeAll, expect } from "vitest";
import { setContextInfo } from "../../core/context";
import { toGlobalId } from "../../core/globalId";
import { dbManager, migrateUp } from "../../database";
import type { entities, EntityName, RowOf } from "../../database/entities";
import { executeLocal } from "../execution";

type Rows = { readonly [N in EntityName]?: readonly Partial<RowOf<(typeof entities)[N]>>[] };

export const LOCATION_ID = "7".repeat(32);
export const DEVICE_ID = "d".repeat(32);
const mode = { mode: "LOCATION", id: toGlobalId("Location", LOCATION_ID) };

/** An open location with these rows, for the tests of one file. */
export function openTestLocation(rows: Rows) {
  beforeAll(async () => {
    setContextInfo({ locationId: LOCATION_ID });
    await dbManager.useDB(`${LOCATION_ID}.db`);
    const { write } = dbManager.connections;
    await migrateUp(write);
    const device = { id: DEVICE_ID, companyId: "c".repeat(32), locationId: LOCATION_ID };
    for (const [table, values] of Object.entries({ Device: [device], ...rows })) {
      const repository = write.getRepository(table);
      for (const row of values) repository.create(row as never);
      await repository.save({ skipDirtyEvents: true });
    }
  });
  afterAll(async () => {
    await dbManager.closeAllConnections();
    setContextInfo({ locationId: null });
  });

  const execute = (text: string, variables: Record<string, unknown>, personId: string | null) =>
    executeLocal({ text, variables, context: { personId, deviceId: DEVICE_ID } });

  return {
    /** The payload of a mutation whose name and selection are given: "updateNote { note { id } }". */
    mutate: async (mutation: string, input: Record<string, unknown>, personId: string | null) => {
      const name = /^\w+/.exec(mutation)?.[0] ?? "";
      const type = `${name.charAt(0).toUpperCase()}${name.slice(1)}Input`;
      const text = `mutation($input: ${type}!) { ${mutation.replace(name, `${name}(input: $input)`)} }`;
      const { data, errors } = await execute(text, { input: { mode, ...input } }, personId);
      if (errors) throw new Error(errors[0]?.message);
      return data?.[name] as Readonly<Record<string, unknown>>;
    },
    query: async (text: string, personId: string | null = null) => {
      const { data, errors } = await execute(text, {}, personId);
      expect(errors).toBeUndefined();
      return data ?? {};
    },
    rows: (sql: string, ...values: readonly string[]) => dbManager.runReadQuery(sql, values),
    /** What was marked for upload since the last call. */
    marks: async (): Promise<readonly string[]> => {
      const marks = await dbManager.runReadQuery("SELECT tableName FROM DirtyEvent ORDER BY id");
      await dbManager.runWriteQuery("DELETE FROM DirtyEvent");
      return marks.map(({ tableName }) => String(tableName));
    },
  };
}
