/*
 * Runs server messages through `getRefusalOr` with the German table loaded: known ones come out
 * translated, with the name kept, and an unknown one stays as it is.
 */
import { afterEach, expect, test } from "vitest";
import { setTranslationTable } from "../core/translator";
import { getRefusalOr } from "./refusal";

afterEach(() => setTranslationTable("en", {}));

// "Serverfehler" is the translated "Server error", which stands for no reason given, so the
// caller's own text replaces it.
test.each([
  ["This shift is no longer open.", "Diese Schicht ist nicht mehr offen."],
  ["Ana has already denied this request.", "Ana hat diese Anfrage schon abgelehnt."],
  ["Ana no longer works here.", "Ana arbeitet nicht mehr hier."],
  ["The kitchen is on fire.", "The kitchen is on fire."],
  ["Serverfehler", "Das ging nicht."],
])("what the server refuses with %j reads %j in German", async (message, read) => {
  const { default: table } = await import("../core/languages/tables/de.json");
  setTranslationTable("de", table);
  expect(getRefusalOr("Das ging nicht.")({ message })).toBe(read);
});
