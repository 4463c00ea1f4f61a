import { expect, it, vi } from "vitest";
import { pressBack } from "../platform/back/index.node";
import { createHistory } from "./history";

const path = ({ location }: ReturnType<typeof createHistory>) => location.pathname + location.search;

it("goes back one route at a time and stays on the first", () => {
  const history = createHistory();
  history.push("/lists");
  history.push("/lists/1?mode=ALL");
  history.push("/lists/2");
  history.goBack();
  expect(path(history)).toBe("/lists/1?mode=ALL");
  pressBack();
  expect(path(history)).toBe("/lists");
  pressBack();
  history.goBack();
  expect(path(history)).toBe("/lists");
});

it("forgets what lay ahead, and what was replaced", () => {
  const history = createHistory();
  history.push("/a");
  history.push("/b");
  history.goBack();
  history.push("/c");
  history.replace("/d");
  history.goBack();
  expect(path(history)).toBe("/a");
});

it("starts anew with the first route, without a way back into set-up", () => {
  const history = createHistory();
  history.push("/setup");
  history.push("/setup/code");
  history.startAt("/lists");
  pressBack();
  expect(path(history)).toBe("/lists");
});

it("goes back as the arrow of the screen does, also from the first route", () => {
  const history = createHistory();
  history.push("/tools");
  history.push("/lists/1");
  history.push("/lists/2");
  const stop = history.takeBack(() => history.goUp("/lists/main"));
  const stopInner = history.takeBack(() => history.replace("/lists/1"));
  pressBack();
  expect(path(history)).toBe("/lists/1");
  stopInner();
  pressBack();
  expect(path(history)).toBe("/lists/main");
  stop();
  pressBack();
  expect(path(history)).toBe("/tools");
  history.takeBack(() => history.push("/lists"));
  pressBack();
  expect(path(history)).toBe("/lists");
});

it("tells its listeners what happened", () => {
  const history = createHistory();
  const heard: string[] = [];
  const stop = history.listen((location, kind) => heard.push(`${kind} ${location.pathname}`));
  history.push("/a");
  history.push("/b");
  history.goBack();
  stop();
  history.push("/c");
  expect(heard).toEqual(["REPLACE /a", "PUSH /b", "POP /a"]);
});

it("asks before the system's way back leads away from what somebody has entered", async () => {
  const history = createHistory();
  history.push("/lists");
  history.push("/lists/new");
  let answer = false;
  const ask = vi.fn(async () => answer);
  const release = history.unsaved.hold(ask);
  pressBack();
  pressBack();
  await Promise.resolve();
  expect(path(history)).toBe("/lists/new");
  expect(ask).toHaveBeenCalledOnce();
  answer = true;
  await vi.waitFor(() => {
    pressBack();
    expect(path(history)).toBe("/lists");
  });
  release();
});
