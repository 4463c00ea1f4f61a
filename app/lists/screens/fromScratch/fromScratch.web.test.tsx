import { expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { darkTheme, lightTheme } from "../../../components";
import { nowInSeconds } from "../../../core/time";
import { selectRouteLocation } from "../../../router";
import { failing, type Fields } from "../../../testing/answers";
import { stopClock } from "../../../testing/clock";
import { deferred } from "../../../testing/deferred";
import { findFlaws } from "../../../testing/findFlaws";
import { ana, ben } from "../../../testing/people";
import { drawScreen, type TestScreen } from "../../../testing/screen";
import Lists from "../Lists";

const HOUR = 3600;
const cook = { id: "cook", name: "Cook" };
const waiter = { id: "waiter", name: "Waiter" };

let screen: TestScreen;
const open = (answers: Fields = {}) => {
  screen = drawScreen(<Lists />, {
    path: "/lists/add?mode=ALL",
    answers: {
      createNewListFromScratch: { listInstance: { id: "new", displayTimestamp: 1 } },
      listInstances: [],
      listTemplates: [],
      people: [ana, ben],
      roles: [cook, waiter],
      ...answers,
    },
  });
  screen.signIn({ ...ana, roles: [cook] });
  screen.store.history.push("/lists/create?mode=ALL");
};
const button = (name: string | RegExp) => page.getByRole("button", { name, exact: true });
const radio = (name: string) => page.getByRole("radio", { name, exact: true });
const checkbox = (name: string) => page.getByRole("checkbox", { name, exact: true });
const field = (number: number) => page.getByRole("textbox", { name: `Item ${number}`, exact: true });
const create = button("Create list");
const pathname = () => selectRouteLocation(screen.store.getState()).pathname;
const made = () => screen.writes.filter(({ name }) => name === "createNewListFromScratch");

/** Writes one item and goes on to the next step. */
const writeItem = async () => {
  await field(1).fill("Oven");
  await button("Next Button").click();
};

test("a list has its items in their order, its times and whom it tells", async () => {
  open();
  await button("Next Button").click();
  const notice = page.getByText("All fields must be filled out to continue");
  await expect.element(notice).toBeVisible();
  await expect.element(field(1)).toHaveFocus();
  await userEvent.keyboard("Oven{Enter}Floor dry?{Enter}Bins");
  await button("Type of Item 2: Checkmark").click();
  await button("Yes or No").click();
  await button("EDIT").click();
  await button("Move Bins, 3 of 3").click();
  await userEvent.keyboard("{ArrowUp}{ArrowUp}");
  await button("Delete Item 2").click();
  await button("Next Button").click();
  await expect.element(page.getByRole("heading", { name: "List Settings" })).toHaveFocus();

  await button(/^Notification/).click();
  await button(/^Select Role/).click();
  await checkbox("Waiter").click();
  await checkbox("Cook").click();
  await button("Close").click();
  // They would never be told.
  await create.click();
  await expect.element(page.getByText("Notification Type, Notification Trigger")).toBeVisible();
  await checkbox("Text Message").click();
  // An incomplete choice is still open after going back to the items.
  await button("Back button").click();
  await button("Next Button").click();
  await expect.element(button("Set")).toBeDisabled();
  await create.click();
  expect(made()).toEqual([]);
  await checkbox("List is complete").click();
  await checkbox("List is overdue").click();
  await button("Set").click();
  await expect.element(page.getByText("Waiter,Cook")).toBeVisible();
  await create.click();
  await expect.poll(pathname).toBe("/lists/listInstances/new");

  const { listBuilder } = (made()[0]?.input ?? {}) as { readonly listBuilder: Fields };
  const from = listBuilder.displayTimestamp as number;
  expect(Math.abs(from - nowInSeconds())).toBeLessThan(HOUR);
  const told = { roleIds: ["waiter", "cook"], methods: ["SMS"] };
  expect(listBuilder).toMatchObject({
    items: [
      { type: "CHECKMARK", promptText: "Bins" },
      { type: "YES_NO", promptText: "Floor dry?" },
    ],
    deadlineTimestamp: from + 8 * HOUR,
    expireTimestamp: from + 9 * HOUR,
    listRecipientData: { anybody: true, onlyMe: false },
    notifications: [
      { type: "LIST_COMPLETED", ...told },
      { type: "LIST_OVERDUE", ...told },
    ],
  });
  // Back leads to the lists, not to a form that would make the same list again.
  screen.store.history.goBack();
  expect(pathname()).toBe("/lists/listInstances");
});

test.each([
  ["Only Myself", null, 0, true],
  ["Specific person", "Ana Ruiz", 0, true],
  ["Specific person", "Ben Adler", 0, false],
  ["Specific roles", "Cook", 0, true],
  ["Specific roles", "Waiter", 0, false],
  ["Anybody", null, HOUR, false],
])("a list for %s (%s) that is there in %i s is opened: %s", async (choice, name, wait, isOpened) => {
  // The clock stands still, since the message goes after two seconds.
  stopClock();
  const listInstance = { id: "new", displayTimestamp: nowInSeconds() + wait };
  open({ createNewListFromScratch: { listInstance } });
  await writeItem();
  await radio(choice).click();
  if (name !== null) {
    await expect.element(create).toBeDisabled();
    await button(/^(Assigned person|Roles)/).click();
    await page.getByRole(choice === "Specific person" ? "radio" : "checkbox", { name }).click();
    if (choice === "Specific roles") await button("Close").click();
    // The choices are still there after going back to the items.
    await button("Back button").click();
    await button("Next Button").click();
  }
  await create.click();
  await expect.element(page.getByText("List created")).toBeVisible();
  const { search } = selectRouteLocation(screen.store.getState());
  expect(pathname() + search).toBe(`/lists/listInstances${isOpened ? "/new?mode=ALL" : "?mode=MANAGE"}`);
});

test("two presses make one list, and one that could not be made can be tried again", async () => {
  const answer = deferred();
  open({ createNewListFromScratch: () => answer.promise });
  await writeItem();
  await create.dblClick();
  await expect.element(create).toBeDisabled();
  answer.reject(new Error("The disk is full"));
  await expect.element(page.getByText("Failed to create list, please try again")).toBeVisible();
  expect(made()).toHaveLength(1);
  screen.answers.createNewListFromScratch = { listInstance: { id: "new", displayTimestamp: 1 } };
  await button("Try again").click();
  await expect.poll(pathname).toBe("/lists/listInstances/new");
});

test("nobody makes a list that is over before it is shown, or loses one by a wrong tap", async () => {
  open({ createNewListFromScratch: failing("unexpected") });
  await writeItem();
  await button(/^Expires/).click();
  await button("Specific Time").click();
  await button(/^Display/).click();
  await button("Day: later").first().click();
  await create.click();
  await expect.element(page.getByText(/would expire before anybody can do it/)).toBeVisible();
  expect(made()).toEqual([]);
  await button("Back button").click();
  await button("Close").click();
  await button("Keep editing").click();
  await expect.element(field(1)).toHaveValue("Oven");
  await button("Cancel Button").click();
  await button("Discard").click();
  await expect.poll(pathname).toBe("/lists/add");
});

test("a half-made list waits for whoever has begun it, hidden from others", async () => {
  open();
  await writeItem();
  screen.signOut();
  await expect.element(page.getByRole("heading", { name: "Log in to go on here." })).toBeVisible();
  screen.signIn(ben);
  await expect.element(field(1)).toHaveValue("");
  screen.signIn();
  await create.click();
  await expect
    .poll(made)
    .toMatchObject([{ personId: ana.id, input: { listBuilder: { items: [{ promptText: "Oven" }] } } }]);
});

test("a list that is being made at a sign-out is made once, and leads nobody elsewhere", async () => {
  const answer = deferred();
  open({ createNewListFromScratch: () => answer.promise });
  await writeItem();
  await create.click();
  screen.signOut();
  await expect.element(page.getByRole("heading", { name: "Log in to go on here." })).toBeVisible();
  screen.signIn(ben);
  await field(1).fill("Bins");
  answer.resolve({ listInstance: { id: "new", displayTimestamp: 1 } });
  await expect.element(page.getByText("List created")).toBeVisible();
  await expect.element(field(1)).toHaveValue("Bins");
  screen.signIn();
  await expect.element(field(1)).toHaveValue("");
  expect(made()).toHaveLength(1);
  expect(pathname()).toBe("/lists/create");
});

test.each([
  [1280, 800],
  [390, 844],
])("at %i by %i the items and their settings can be read and reached", async (width, height) => {
  await page.viewport(width, height);
  open();
  await button("Next Button").click();
  const expectNoFlaws = async () => {
    for (const theme of [darkTheme, lightTheme]) {
      screen.show(theme);
      expect(await findFlaws(screen.place)).toEqual([]);
    }
  };
  await expectNoFlaws();
  await writeItem();
  await button(/^Notification/).click();
  await expectNoFlaws();
});
