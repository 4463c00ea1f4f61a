/*
 * Calls the mutations with ids of a wrong type and expects an error and an unchanged database. The
 * inputs are built from the schema itself, so a new mutation is covered as soon as it is in
 * `mutations`.
 */
import {
  getNamedType,
  getNullableType,
  type GraphQLInputType,
  isEnumType,
  isInputObjectType,
  isListType,
} from "graphql";
import { afterAll, beforeAll, expect, expectTypeOf, test } from "vitest";
import { mutations } from ".";
import { toGlobalId } from "../../core/globalId";
import { connectStore } from "../../core/store/bridge";
import { dbManager } from "../../database";
import { insert, leaveLocation, openLocation, PERSON } from "../../testing/location.node";
import { idOf } from "../../testing/people";
import { executeLocal } from "../execution";
import { getSchema } from "../execution/schema";
import type { MutationResolver, MutationResolvers } from "./mutation";

beforeAll(async () => {
  connectStore({ getState: () => ({}), dispatch: () => {}, onAction: () => () => {} });
  await openLocation();
  await insert("Device", [{ id: idOf("dev"), companyId: idOf("co") }]);
});
afterAll(leaveLocation);

const SHOE = toGlobalId("Shoe", idOf("left"));

/** An input with all its fields, each id being one of another type. */
function wrongInput(type: GraphQLInputType): unknown {
  // Strips the non-null wrapper first, since the checks below look at the bare type. Lists get one
  // element, so that ids within them are tried too.
  const plain = getNullableType(type);
  if (isListType(plain)) return [wrongInput(plain.ofType)];
  if (isEnumType(plain)) return plain.getValues()[0]?.name;
  if (isInputObjectType(plain)) {
    // Its id fits its mode, so the refusal has to come from another field.
    if (plain.name === "ModeInput") return { mode: "LOCATION", id: toGlobalId("Location", idOf("loc")) };
    return Object.fromEntries(
      Object.values(plain.getFields()).map((field) => [field.name, wrongInput(field.type)]),
    );
  }
  if (plain.name === "ID") return SHOE;
  if (plain.name === "Boolean") return false;
  return plain.name === "String" ? "x" : 1;
}

// Checked by the compiler; at run time these expectations do nothing.
test("what a resolver knows by another name than the schema is a fault in its type", () => {
  type Taking<Fields> = MutationResolver<{ readonly id: string } & Fields>;
  expectTypeOf<Taking<{ readonly body?: string }>>().toExtend<MutationResolvers["updateNote"]>();
  expectTypeOf<Taking<{ readonly text?: string }>>().not.toExtend<MutationResolvers["updateNote"]>();
});

/**
 * SQLite counts the rows inserted, updated or deleted since the connection was opened, so equal
 * counts mean that nothing was written in between.
 */
const written = async () => (await dbManager.runReadQuery("SELECT total_changes() AS count"))[0]?.count;

test.each(Object.keys(mutations))("%s refuses ids of other things and changes nothing", async (name) => {
  const [given] = getSchema().getMutationType()?.getFields()[name]?.args ?? [];
  if (!given) throw new Error(`The schema has no ${name}`);
  const input = wrongInput(given.type);
  // An input without a wrong id has nothing to refuse.
  if (!JSON.stringify(input).includes(SHOE)) return;
  const before = await written();
  const { errors } = await executeLocal({
    text: `mutation($input: ${getNamedType(given.type).name}!) { ${name}(input: $input) { clientMutationId } }`,
    variables: { input },
    context: { personId: PERSON, deviceId: idOf("dev") },
  });
  expect(errors?.[0]?.message).toBeDefined();
  expect(await written()).toBe(before);
});
