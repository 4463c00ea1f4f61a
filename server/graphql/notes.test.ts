/*
 * Checks that people get only the notes and list items they may see, with one person who may and
 * one who may not. What is withheld comes back as null or is left out, without an error.
 */
import { expect, test } from "vitest";
import { toGlobalId } from "../../app/core/globalId";
import { MORNING } from "../../app/testing/clock";
import { startLocalServer } from "../../app/testing/localServer.node";
import { signInPerson } from "../../app/testing/signInPerson.node";
import { personIdOf, templateIdOf } from "../demo/location";

const server = await startLocalServer({ clock: { now: () => MORNING } });
const signIn = (name: string) => signInPerson(server.address, personIdOf(name));
const chef = await signIn("Daniel Okafor");
const cook = await signIn("Priya Raman");

type Person = typeof chef;
const ask = async ({ ask: send }: Person, query: string) => {
  const { data, errors } = await send(query);
  // Makes a refusal by error fail the test, so hidden things must look as if they didn't exist.
  expect(errors).toBeUndefined();
  return data;
};

/**
 * Takes one matching row from the demo data and makes its global id. `table` and `where` go into
 * the SQL as text, so only values belong in the parameters.
 */
const anyId = (typeName: string, table: string, where: string, ...values: readonly string[]) =>
  toGlobalId(
    typeName,
    String(server.database().query(`SELECT id FROM ${table} WHERE ${where} LIMIT 1`, ...values)[0]?.id),
  );

test("who may not see a note gets it neither among others nor by its id", async () => {
  const id = anyId("Note", "Note", "authorId = ?", personIdOf("Maria Alvarez"));
  const text = `{ notes { id } node(id: "${id}") { ... on Note { id } } }`;
  // The chef's answer proves that the id belongs to a real note; otherwise the null for the cook
  // would show nothing.
  expect(await ask(chef, text)).toMatchObject({ notes: expect.arrayContaining([{ id }]), node: { id } });
  const { notes, node } = (await ask(cook, text)) as { notes: object[]; node: unknown };
  expect(node).toBeNull();
  expect(notes).not.toContainEqual({ id });
});

test("an item shows to those who may open its list", async () => {
  const itemIn = (title: string) =>
    anyId(
      "ItemResult",
      "ItemResult",
      "listInstanceId IN (SELECT id FROM ListInstance WHERE listId = ?)",
      templateIdOf({ title }),
    );
  const see = async (person: Person, id: string) => ask(person, `{ itemResult(id: "${id}") { id } }`);
  // The cook gets an item of the first list, so the null for the second is due to that list and
  // not to the cook's access to items in general.
  const [shared, restricted] = [itemIn("Opening kitchen"), itemIn("Weekly inventory")];
  expect(await see(cook, shared)).toEqual({ itemResult: { id: shared } });
  expect(await see(chef, restricted)).toEqual({ itemResult: { id: restricted } });
  expect(await see(cook, restricted)).toEqual({ itemResult: null });
});
