/*
 * Checks how mentions survive editing, pasting and choosing a person. Stored texts are read into
 * parts, changed as a field would change them, and mostly compared in their stored form again,
 * where a lost or invented mention shows at once.
 */
import { describe, expect, test } from "vitest";
import { idOf } from "../../testing/people";
import { edit, findKeyword, mention, readStored, textOf, toStored } from "./mentionText";

const ANA = `@[${idOf("ana")}]`;
const BEN = `@[${idOf("ben")}]`;
const NAMES: Readonly<Record<string, string>> = { [idOf("ana")]: "@Ana", [idOf("ben")]: "@Ann" };
const read = (stored: string) => readStored(stored, (id) => NAMES[id] ?? "Inactive Person");

describe("what is left of the mentions after a change of the text", () => {
  test.each([
    ["typing before, between and after", `a ${ANA} b ${BEN}`, "xa @Ana b @Ann", `xa ${ANA} b ${BEN}`],
    ["typing right behind a name", `a ${ANA}`, "a @Anaa", `a ${ANA}a`],
    ["typing its first letter right before a name", `a ${ANA}`, "a @@Ana", `a @${ANA}`],
    ["taking that away again", `a @${ANA}`, "a @Ana", `a ${ANA}`],
    ["typing inside a name", `a ${ANA} b`, "a @Anxa b", "a @Anxa b"],
    ["deleting the end of a name", `a ${ANA} b`, "a @An b", "a  b"],
    ["deleting one of two equal letters", `a ${BEN}`, "a @An", "a "],
    ["deleting from one name into another", `a ${ANA} b ${BEN} c`, "a @Annn c", "a  c"],
    ["deleting a text with a name in it", `a ${ANA} b ${BEN}`, "a @Ann", `a ${BEN}`],
    ["typing over half a name", `a ${ANA} b`, "a @Ax", "a @Ax"],
    ["replacing everything", `${ANA} ${BEN}`, "Hello", "Hello"],
    ["deleting everything", `${ANA} ${BEN}`, "", ""],
    ["a name of somebody who has left", `@[${idOf("eve")}] b`, "Inactive Person", `@[${idOf("eve")}]`],
  ])("%s", (_change, before, text, after) => {
    expect(toStored(edit(read(before), text).parts)).toBe(after);
  });
});

test.each([ANA, ANA.toUpperCase(), `x@${ANA}y`, `@\u200B${ANA.slice(1)}`])(
  "pasted, %j mentions nobody",
  (pasted) => {
    const { parts } = edit(read(`${BEN} `), `@Ann ${pasted}`);
    const stored = toStored(parts);
    // Only Ben's own mention may match, in capitals or small letters.
    expect(stored.match(/@\[[\da-f]{32}\]/gi)).toEqual([BEN]);
    // The invisible character added for storing is taken out on reading. A pasted text that
    // already had one gets a second and keeps its own.
    expect(textOf(read(stored))).toBe(`@Ann ${pasted}`);
  },
);

test("a form that comes about in pieces mentions nobody", () => {
  // The first piece is "@[" with seven digits. Neither piece looks like a mention until the hyphen
  // between them is deleted.
  const [begun, rest] = [ANA.slice(0, 9), ANA.slice(9)];
  const { parts } = edit(read(`${begun}-${rest}`), ANA);
  expect(read(toStored(parts))).toEqual([{ text: ANA }]);
});

test.each([
  ["@", ""],
  ["Ask @an", "an"],
  ["Ask @Ana Ru", "Ana Ru"],
  ["(@an", "an"],
  ["ana@kitchen", undefined],
  ["at 5 @ noon", undefined],
  ["@an\nand", undefined],
  ["Ask", undefined],
  [`${ANA}`, undefined],
  [`${ANA} `, undefined],
  [`${ANA}, @b`, "b"],
])("%j looks for %j", (stored, keyword) => {
  const parts = read(stored);
  // The caret stands at the end of the text as the field shows it, with names instead of ids.
  expect(findKeyword(parts, textOf(parts).length)?.text).toBe(keyword);
});

test.each([
  ["Ask @a", 6, `Ask ${ANA} `, 9],
  ["Ask @a first", 6, `Ask ${ANA} first`, 9],
  [`${BEN}, @a.`, 8, `${BEN}, ${ANA} .`, 11],
])("whoever is chosen for %j at %i takes the keyword's place", (before, at, after, caret) => {
  const parts = read(before);
  const keyword = findKeyword(parts, at);
  const edited = keyword && mention(parts, keyword, { personId: idOf("ana"), text: "@Ana" });
  expect([edited && toStored(edited.parts), edited?.caret]).toEqual([after, caret]);
});
