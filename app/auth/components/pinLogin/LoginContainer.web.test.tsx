import { combineReducers, configureStore } from "@reduxjs/toolkit";
import { Provider } from "react-redux";
import { beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { leavePopups } from "../../../components/portal/leavePopups";
import { loadMutations } from "../../../graphql/execution";
import { createUnsaved } from "../../../router";
import { settingsReducer } from "../../../state/settings/companySettings";
import { stopClock } from "../../../testing/clock";
import { emptyPlace } from "../../../testing/place";
import { LoginContainer } from "./LoginContainer";

const { useEmployeesQuery } = vi.hoisted(() => ({ useEmployeesQuery: vi.fn() }));
vi.mock("../../../people/EmployeesContext", () => ({ useEmployeesQuery }));

const NAMES = "Ann Ben Cem Dan Eva Fay Gus Hal Ian Jan Kim Leo Mia".split(" ");
const cancel = vi.fn();
const root = emptyPlace();
const open = (firstNames: readonly string[]) => {
  useEmployeesQuery.mockReturnValue({
    employees: firstNames.map((firstName) => ({ id: firstName, firstName, lastName: "Bell" })),
  });
  root.render(
    <Provider store={configureStore({ reducer: combineReducers({ settings: settingsReducer }) })}>
      <LoginContainer open requestClose={cancel} cancel={cancel} complete={() => {}} />
    </Provider>,
  );
};
const press = (name: string) => page.getByRole("button", { name, exact: true }).click();

beforeEach(async () => {
  cancel.mockReset();
  await page.viewport(1280, 800);
});

test("the last digit finds the code there that notes the login", async () => {
  open(NAMES);
  await expect.poll(() => vi.mocked(loadMutations).mock.calls.length).toBe(1);
});

test("a small team is chosen from at once", async () => {
  open(NAMES.slice(1));
  await press("Mia Bell");
  await expect.element(page.getByText("Enter your pin")).toBeVisible();
  await press("Go back");
  await expect.element(page.getByRole("button", { name: "Ben Bell" })).toBeVisible();
  await press("Close");
  expect(cancel).toHaveBeenCalledOnce();
});

test("a login that somebody has walked away from closes, so that nobody else does what they had tapped", async () => {
  const time = stopClock();
  open(NAMES.slice(1));
  await press("Mia Bell");
  await time.advance(29_000);
  expect(cancel).not.toHaveBeenCalled();
  await time.advance(1000);
  expect(cancel).toHaveBeenCalled();
});

test("a notification that is tapped at the PIN pad opens its screen in front of everybody", async () => {
  open(NAMES.slice(1));
  await press("Mia Bell");
  await expect.element(page.getByText("Enter your pin")).toBeVisible();
  const openScreen = vi.fn();
  leavePopups(createUnsaved(), openScreen);
  expect(openScreen).toHaveBeenCalledOnce();
  expect(cancel).toHaveBeenCalledOnce();
});

test("a large team is found by the first letter of the name, or in a list of all", async () => {
  open(NAMES);
  await press("Z");
  await expect.element(page.getByRole("heading", { name: "No names start with Z" })).toBeVisible();
  await press("M");
  await expect.element(page.getByRole("button", { name: "Mia Bell" })).toBeVisible();
  await press("Go back");
  await press("Show All");
  await press("Ann Bell");
  await expect.element(page.getByRole("dialog", { name: "Ann Bell" })).toBeVisible();
});
