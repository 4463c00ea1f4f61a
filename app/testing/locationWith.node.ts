/*
 * Sets up one database for all tests of a file and gives them functions to run GraphQL against it
 * without a server. `locationWith` registers hooks, so it must be called while tests are
 * collected, not within a test. Its functions work only once the first hook has run, and rows that
 * one test writes stay for the next.
 */
import { afterAll, beforeAll, expect } from "vitest";
import { toGlobalId } from "../core/globalId";
import { dbManager, type EntityName, type RowOf } from "../database";
import type { entities } from "../database/entities";
import { executeLocal } from "../graphql/execution";
import {
  forgetMarks,
  insert,
  leaveLocation,
  LOCATION_ID,
  openLocation,
  query as rows,
} from "./location.node";
import { idOf } from "./people";
import { writeMutation } from "./writeMutation";

type Rows = { readonly [N in EntityName]?: readonly Partial<RowOf<(typeof entities)[N]>>[] };

const DEVICE_ID = idOf("dev");
const mode = { mode: "LOCATION", id: toGlobalId("Location", LOCATION_ID) };

/** Opens a location with these rows for the tests of a file. */
export function locationWith(content: Rows) {
  beforeAll(async () => {
    await openLocation();
    await insert("Device", [{ id: DEVICE_ID, companyId: idOf("co") }]);
    // The tables exist only after `openLocation`, and they are filled in the order in which
    // `content` names them. The marks are cleared last, so that the first call of `marks` doesn't
    // report this content.
    for (const [table, values] of Object.entries(content)) await insert(table as EntityName, values);
    await forgetMarks();
  });
  afterAll(leaveLocation);

  const execute = (text: string, variables: Record<string, unknown>, personId: string | null) =>
    executeLocal({ text, variables, context: { personId, deviceId: DEVICE_ID } });

  return {
    /** Runs a mutation and gives its payload. See `writeMutation` for the form of `mutation`. */
    mutate: async (mutation: string, input: Record<string, unknown>, personId: string | null) => {
      const { name, text } = writeMutation(mutation);
      // `input` comes after `mode`, so a test can pass a mode of its own.
      const { data, errors } = await execute(text, { input: { mode, ...input } }, personId);
      // Throws, so that a test can expect a mutation to be refused; `query` fails the test
      // instead.
      if (errors) throw new Error(errors[0]?.message);
      return data?.[name] as Readonly<Record<string, unknown>>;
    },
    query: async (text: string, personId: string | null = null) => {
      const { data, errors } = await execute(text, {}, personId);
      expect(errors).toBeUndefined();
      return data ?? {};
    },
    rows,
    /** The tables of rows that were marked since the last call. */
    marks: async (): Promise<readonly string[]> => {
      // A table appears once for each of its marks, in the order of their ids, unlike the sorted
      // names without repeats from `marks` in location.node.ts.
      const marks = await dbManager.runReadQuery("SELECT tableName FROM DirtyEvent ORDER BY id");
      await forgetMarks();
      return marks.map(({ tableName }) => String(tableName));
    },
  };
}
