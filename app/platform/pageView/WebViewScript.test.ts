/*
 * Runs the built script in a bare context whose `postMessage` records its arguments.
 */
import { runInNewContext } from "node:vm";
import { expect, test } from "vitest";
import { WebViewScript } from "./WebViewScript";

test("only the page that is meant gets the values, and they stay values", () => {
  // Unescaped, the quote would end the script's string and the rest would run as code.
  const values = { token: `"); steal("` };
  const script = WebViewScript({ origin: "https://app.example", values });
  const runAt = (origin: string) => {
    const messages: unknown[] = [];
    const postMessage = (...message: readonly unknown[]) => messages.push(message);
    runInNewContext(script, { location: { origin }, postMessage });
    return messages;
  };
  expect(runAt("https://app.example")).toEqual([[values, "https://app.example"]]);
  // Begins with the right origin, so comparing only the start would let it through.
  expect(runAt("https://app.example.evil.example")).toEqual([]);
});
