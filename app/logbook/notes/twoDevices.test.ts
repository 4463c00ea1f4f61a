/*
 * Plays one night on two tablets. In the kitchen a note is flagged and then resolved without a
 * network; the next morning the kitchen is online again and the office reads the note. The test
 * checks who gets to see it, its flag, and that its times are those of the writing.
 */
import { expect, test } from "vitest";
import { personIdOf } from "../../../server/demo/location";
import { executeLocal } from "../../graphql/execution";
import { driveClock } from "../../testing/clock";
import { connectTablets } from "../../testing/tablets.node";
import { writeMutation } from "../../testing/writeMutation";
import { getFormattedDate, getFormattedDisplayDate } from "./dates";

const clock = driveClock();

/**
 * Runs as the named person, and fails the test on any error in the answer.
 */
const ask = async (person: string, text: string, variables = {}) => {
  const { data, errors } = await executeLocal({ text, variables, context: { personId: personIdOf(person) } });
  expect(errors).toBeUndefined();
  return data;
};
/**
 * The result stands under the mutation's own name. Only the answer of `createNote` is used by the
 * test, hence the type with a note.
 */
const write = async (person: string, mutation: string, input: object) => {
  const { name, text } = writeMutation(mutation);
  return (await ask(person, text, { input }))?.[name] as { note: { id: string } };
};

interface Entry {
  readonly createTimestamp: number;
  readonly flagType: string;
  readonly noteActions: readonly Entry[];
}

test("what was flagged and resolved late at night without a network reads so on the morning's tablet", async () => {
  const onTablet = await connectTablets("kitchen", "office");
  await onTablet("kitchen", async () => {});
  // Months count from 0, so 2 is March.
  clock.set(new Date(2026, 2, 11, 23, 50).getTime());
  const noteId = await onTablet(
    "kitchen",
    async () => {
      const input = { body: "The fryer leaks", flagType: "FLAGGED" };
      const { note } = await write("Priya Raman", "createNote { note { id } }", input);
      const comment = { noteId: note.id, body: "Mended", flagType: "RESOLVED" };
      await write("Daniel Okafor", "addActionToNote { noteAction { id } }", comment);
      return note.id;
    },
    { isOnline: false },
  );
  // The kitchen gets a turn with a network before the office looks, since its entries were written
  // without one.
  clock.set(new Date(2026, 2, 12, 7, 0).getTime());
  await onTablet("kitchen", async () => {});

  await onTablet("office", async () => {
    const text = `{ node(id: "${noteId}") { ... on Note {
      createTimestamp flagType noteActions { createTimestamp flagType } } } }`;
    // Who may not read the note gets null, and no error: `ask` would have failed on one.
    expect(await ask("Tom Becker", text)).toEqual({ node: null });
    const { node } = (await ask("Maria Alvarez", text)) as { node: Entry };
    // The note began as "FLAGGED". The comment that resolved it has changed the flag of the note
    // too.
    for (const { createTimestamp, flagType } of [node, ...node.noteActions]) {
      expect(flagType).toBe("RESOLVED");
      // Ten to midnight is when they wrote, not seven o'clock, when the tablet was online again.
      expect(getFormattedDisplayDate(createTimestamp)).toBe("3/11/26 at 11:50pm");
    }
    expect(getFormattedDate(node.createTimestamp)).toBe("Yesterday");
  });
});
