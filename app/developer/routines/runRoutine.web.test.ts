/*
 * Runs a routine of the probe through the store and reads the dialog that shows its result. The
 * setup replaces `getTempUnits` by a routine that passes its arguments to `answer`, so a test sets
 * `answer` first and then sends a request with `ask`. The last test runs the saga itself, because
 * it has to wait for its end.
 */
import { call } from "typed-redux-saga";
import { beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { testo } from "../../peripherals/deviceTypes/testo";
import { ErrorCode } from "../../peripherals/errors/ErrorCode";
import { updatePersonalGraphQLToken, userLogout } from "../../state/auth/personAuth";
import { makersToken } from "../../testing/people";
import { drawScreen, type TestScreen } from "../../testing/screen";
import { connectDevice } from "../state/devices";
import { developer } from "../tasks/developer";
import { runRoutine } from "./runRoutine";

const routines = testo.saga ?? expect.fail("Probes can be asked for nothing");
/** What the probe's routine does in this test. */
let answer: (...args: readonly unknown[]) => unknown;
let screen: TestScreen;

beforeEach(() => {
  // `answer` is read anew at each call, so a test may set it after this setup. The async function
  // makes a promise of whatever it gives, and a rejection is thrown inside the routine.
  vi.spyOn(routines, "getTempUnits").mockImplementation(function* (...args) {
    return yield* call(async () => answer(...args));
  });
  screen = drawScreen(null);
  screen.signIn();
  screen.store.dispatch(updatePersonalGraphQLToken(makersToken));
  screen.store.runTask(developer);
});

const ask = (name = "getTempUnits", args?: readonly unknown[]) =>
  screen.store.dispatch(connectDevice("probe", "TESTO", name, args));
const told = page.getByRole("dialog", { name: "getTempUnits - Results" });
/**
 * Gives a function, so that the rejected promise comes into being only when the routine runs and
 * not while the table below is built.
 */
const fail = (error: unknown) => () => Promise.reject(error);

// Results are shown as JSON, so a text keeps its quotation marks. An `ErrorCode` is shown by its
// code and vars even deep inside a result, and other errors by their own text, so a `TypeError`
// has its name after the heading.
test.each<[shown: string, typeof answer]>([
  ['"C"', () => "C"],
  ["true", () => true],
  ['{\n  "units": [\n    "C"\n  ]\n}', () => ({ units: ["C"] })],
  ['{\n  "err": {\n    "code": "GONE",\n    "vars": {}\n  }\n}', () => ({ err: new ErrorCode("GONE") })],
  ["Error:\nno line", fail("no line")],
  ["Error:\nTypeError: no", fail(new TypeError("no"))],
  [
    'Error:\n{\n  "code": "GONE",\n  "vars": {\n    "way": "BLE"\n  }\n}',
    fail(new ErrorCode("GONE", { way: "BLE" })),
  ],
])("a routine that ends tells %j", async (shown, given) => {
  answer = given;
  ask();
  await expect.element(told).toBeVisible();
  expect(told.element().textContent).toContain(shown);
});

test("a routine gets the device's id and its arguments, and says nothing when there is nothing to say", async () => {
  const heard: unknown[] = [];
  answer = (...args) => void heard.push(args);
  ask("getTempUnits", [["BLE"], 3]);
  await expect.poll(() => heard).toEqual([["probe", ["BLE"], 3]]);
  // The device has no such routine, so this request fails and opens a dialog of another title. By
  // then a dialog for the first, empty result would have had time to appear.
  ask("fly");
  await expect.element(page.getByText(/TESTO has no fly/)).toBeVisible();
  await expect.element(told).not.toBeInTheDocument();
});

test("whoever is at the device by the end of a routine hears of it only as one of the maker's people", async () => {
  let end = (_result: string) => {};
  // The routine hangs until the test calls `end`, which leaves room for the logout in between.
  answer = () => new Promise<string>((resolve) => (end = resolve));
  const request = { deviceId: "probe", deviceType: "TESTO", sagaName: "getTempUnits", args: [] } as const;
  const task = screen.store.runTask(() => runRoutine(request));
  screen.store.dispatch(userLogout());
  end("C");
  // Only after the saga has ended is it certain that it opened no dialog.
  await task.toPromise();

  screen.signIn();
  screen.store.dispatch(updatePersonalGraphQLToken(makersToken));
  answer = () => "F";
  ask();
  await expect.element(told.getByText('"F"')).toBeVisible();
  await told.getByRole("button", { name: "OK" }).click();
  // There is no second window behind it: the result for the other person was never shown.
  await expect.element(told).not.toBeInTheDocument();
});
