/*
 * Plays the hidden page by hand: a list records what the executor injects, and the test sends the
 * answers. The executor is a single shared object, so each step builds on the queue that the step
 * before left.
 */
import { expect, test } from "vitest";
import { WebViewExecutor } from "./WebViewExecutor";

test("scripts run one after another, and a fresh page ends them all", async () => {
  await expect(WebViewExecutor.execute("too early")).rejects.toThrow(
    "Could not find a mounted WebViewExecutor.Component",
  );
  const injected: string[] = [];
  WebViewExecutor.mount({
    inject: (script) => injected.push(script),
    restart: () => injected.push("restart"),
  });
  WebViewExecutor.onMessage("nobody asked");

  const outcomes = ["first", "second", "third", "fourth"].map((script) => WebViewExecutor.execute(script));
  expect(injected).toEqual(["first"]);
  WebViewExecutor.onMessage("no error");
  expect(injected).toEqual(["first", "second"]);
  // Answers don't name their script. Each one ends the oldest job, so these three go to the
  // second, third and fourth.
  WebViewExecutor.onMessage('{"error":"bad"}');
  WebViewExecutor.onError("crashed");
  WebViewExecutor.onMessage('{"error":cut of');
  expect(await Promise.all(outcomes)).toEqual([
    { res: "no error" },
    { err: "bad" },
    { err: "crashed" },
    { err: '{"error":cut of' },
  ]);

  const ended = [WebViewExecutor.execute("fifth"), WebViewExecutor.execute("sixth")];
  WebViewExecutor.reset();
  expect(await Promise.all(ended)).toEqual([
    { err: "Restarting executor." },
    { err: "Restarting executor." },
  ]);
  // The sixth script is missing from the list below because it was still waiting when the reset
  // emptied the queue.
  void WebViewExecutor.execute("seventh");
  expect(injected.slice(-3)).toEqual(["fifth", "restart", "seventh"]);
});
