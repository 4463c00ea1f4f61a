/*
 * Checks how stored mentions turn into names, and which texts only look like mentions and stay as
 * they are.
 */
import { expect, test } from "vitest";
import { ana, ben, idOf } from "../../testing/people";
import { formatMentionId, renderMentionNames } from "./mentions";

const stored = formatMentionId(ana);

// In capitals the id still counts as a mention, but matches nobody. With 31 or 33 digits it is no
// mention, and the text stays untouched. Two mentions in a row need no space between them.
test.each([
  [`Thanks ${stored}!`, "Thanks @Ana Ruiz!"],
  [`${stored}${formatMentionId(ben)}`, "@Ana RuizInactive Person"],
  [stored.toUpperCase(), "Inactive Person"],
  [stored.replace("0]", "]"), stored.replace("0]", "]")],
  [stored.replace("0]", "00]"), stored.replace("0]", "00]")],
  ["mail me @[home]", "mail me @[home]"],
  [null, ""],
])("%s reads %s", (text, expected) => {
  expect(renderMentionNames(text, [ana])).toBe(expected);
});

test("a person is kept by their database id, and named as the screen wants it", () => {
  expect(stored).toBe(`@[${idOf("ana")}]`);
  expect(renderMentionNames(stored, [ana], ({ firstName }) => firstName ?? "")).toBe("Ana");
  expect(renderMentionNames(stored, null)).toBe("Inactive Person");
});
