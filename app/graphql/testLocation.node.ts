/*
 * Gives a test file an open location filled with its own rows, and a few functions to act on it.
 * `openTestLocation` registers the hooks that set it up and take it down, so it has to be called
 * while tests are being collected, and what it returns is of use only once `beforeAll` has run.
 * The tests of a file share the rows, so what one writes the next one sees.
 */
import { afterAll, beforeAll, expect } from "vitest";
import { toGlobalId } from "../core/globalId";
import { dbManager, type EntityName, type RowOf } from "../database";
import type { entities } from "../database/entities";
import {
  forgetMarks,
  idOf,
  insert,
  leaveLocation,
  openLocation,
  query as rows,
} from "../listEngine/testLocation.node";
import { executeLocal } from "./execution";
import { writeMutation } from "./testMutation";

type Rows = { readonly [N in EntityName]?: readonly Partial<RowOf<(typeof entities)[N]>>[] };

export const LOCATION_ID = idOf("loc");
const DEVICE_ID = idOf("dev");
const mode = { mode: "LOCATION", id: toGlobalId("Location", LOCATION_ID) };

/** An open location with these rows, for the tests of one file. */
export function openTestLocation(content: Rows) {
  beforeAll(async () => {
    await openLocation();
    await insert("Device", [{ id: DEVICE_ID, companyId: idOf("co") }]);
    for (const [table, values] of Object.entries(content)) await insert(table as EntityName, values);
    // The rows above are the starting state; forgetting their marks leaves `marks` with what the
    // tests cause.
    await forgetMarks();
  });
  afterAll(leaveLocation);

  const execute = (text: string, variables: Record<string, unknown>, personId: string | null) =>
    executeLocal({ text, variables, context: { personId, deviceId: DEVICE_ID } });

  return {
    /** The payload of a mutation, which is given as for `writeMutation`. */
    mutate: async (mutation: string, input: Record<string, unknown>, personId: string | null) => {
      const { name, text } = writeMutation(mutation);
      const { data, errors } = await execute(text, { input: { mode, ...input } }, personId);
      // Thrown so that a test can expect a refusal, while `query` below fails the test on any
      // error.
      if (errors) throw new Error(errors[0]?.message);
      return data?.[name] as Readonly<Record<string, unknown>>;
    },
    query: async (text: string, personId: string | null = null) => {
      const { data, errors } = await execute(text, {}, personId);
      expect(errors).toBeUndefined();
      return data ?? {};
    },
    rows,
    /** The tables of the rows that were marked for upload since the last call. */
    marks: async (): Promise<readonly string[]> => {
      const marks = await dbManager.runReadQuery("SELECT tableName FROM DirtyEvent ORDER BY id");
      await forgetMarks();
      return marks.map(({ tableName }) => String(tableName));
    },
  };
}
