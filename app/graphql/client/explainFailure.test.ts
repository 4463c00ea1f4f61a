/*
 * Checks which text a failed request is explained with, and whether it rules out another try. The
 * first test goes through a server's messages with the German table, the second through the cause
 * of an error in English.
 */
import { afterEach, expect, test } from "vitest";
import { setTranslationTable } from "../../core/translator";
import { HttpError } from "../../http";
import { explainFailure } from "./explainFailure";

// An empty table lets the English keys through, which the second test relies on.
afterEach(() => setTranslationTable("en", {}));

const final = (text: string) => ({ withoutRetry: text });

// Known refusals are final, except the coworker's missing consent, which may still come. An
// unknown reason is shown as it is. "Serverfehler" is the translated "Server error" and so gives
// no reason: the caller's text takes its place.
test.each([
  ["This shift is no longer open.", final("Diese Schicht ist nicht mehr offen.")],
  ["Ana has already denied this request.", final("Ana hat diese Anfrage schon abgelehnt.")],
  ["Ana no longer works here.", final("Ana arbeitet nicht mehr hier.")],
  ["The coworker has not agreed yet.", "Die andere Person hat noch nicht zugestimmt."],
  ["The kitchen is on fire.", "The kitchen is on fire."],
  ["Serverfehler", "Das ging nicht."],
])("what the server refuses with %j reads %j in German", async (message, read) => {
  const { default: table } = await import("../../core/languages/tables/de.json");
  setTranslationTable("de", table);
  expect(explainFailure("Das ging nicht.")(new Error(message))).toEqual(read);
});

test("a lost line is told as such, and not as an error of the server", () => {
  const lost = new HttpError("Network Error", { method: "post", url: "" });
  const explain = (cause?: unknown) => explainFailure("Server error")(new Error("Server error", { cause }));
  expect([explain(), explain(lost)]).toEqual([
    "Server error",
    "There was no answer. Please check the connection and try again.",
  ]);
});
