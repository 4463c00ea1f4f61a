/*
 * Drives the whole work order area in a browser, from the list to creating, editing and deleting,
 * against answers held in memory. Each test calls open, which resets the orders, draws the screen
 * at a path and signs in. Afterwards a test plays the server or another device by reassigning
 * orders and calling changeRows, or by replacing an entry of screen.answers. What the application
 * sends is read from screen.writes, and where it has gone from pathname.
 */
import { expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { lightTheme } from "../components";
import { failing, type Fields } from "../testing/answers";
import { findFlaws } from "../testing/findFlaws";
import { ana, ben } from "../testing/people";
import { drawScreen, type TestScreen } from "../testing/screen";
import WorkOrders from "./screens/WorkOrders";

const cook = { id: "cook", name: "Cook" };
const repair = {
  id: "repair",
  name: "Repair",
  referenceName: "REP",
  allowManualEmails: true,
  properties: [{ id: "photo" }],
  rolesAssigned: [cook],
};
/**
 * Differs from the repair template in forbidding manual emails, but shares its properties, so both
 * templates can be chosen.
 */
const pests = { ...repair, id: "pests", name: "Pests", allowManualEmails: false };
/**
 * The id ends in "==" so that the tests notice an id that isn't encoded in a path: there it has to
 * read "freezer%3D%3D", as in FREEZER. The post is by ben and has no readers, which makes it
 * unread for ana.
 */
const freezer = {
  id: "freezer==",
  name: "Freezer is warm",
  referenceId: "7",
  isActive: true,
  displayTimestamp: 1000,
  deadlineTimestamp: 4e9,
  template: repair,
  assignedPerson: ben,
  notes: [{ id: "post", flagType: "FLAGGED", author: ben, noteReaders: [] }],
};
/**
 * Has no reference, deadline, person or posts, so it covers the rows and details in which these
 * are absent.
 */
const fryer = { id: "fryer", name: "Fryer smells", isActive: true, displayTimestamp: 900, template: pests };

interface Asked {
  readonly filter: { readonly instanceIds?: readonly string[]; readonly searchString?: string };
}

let screen: TestScreen;
let orders: readonly Fields[] = [];

const open = (path: string, answers: Fields = {}) => {
  // Tests reassign this variable, so it is set anew here, or the orders of one test would leak
  // into the next.
  orders = [freezer, fryer];
  screen = drawScreen(<WorkOrders />, {
    path,
    answers: {
      // Reads orders at the time of each request, which is why a later reassignment reaches the
      // screen. Ids win over a search text, and without either every order is returned. This
      // search heeds upper and lower case, so tests type "Fryer" and not "fryer".
      workOrderInstances: ({ filter: { instanceIds, searchString = "" } }: Asked) =>
        orders.filter(({ id, name }) =>
          instanceIds ? instanceIds.includes(String(id)) : String(name).includes(searchString),
        ),
      workOrderTemplates: [repair, pests],
      listTemplates: [],
      people: [
        { ...ana, roles: [] },
        { ...ben, roles: [cook] },
      ],
      ...answers,
    },
  });
  screen.signIn();
};
const button = (name: string | RegExp) => page.getByRole("button", { name });
const heading = (name: string) => page.getByRole("heading", { name, exact: true });
const title = page.getByRole("textbox", { name: "Title" });
const pathname = () => screen.store.history.location.pathname;
const FREEZER = "/workOrders/workOrderInstances/freezer%3D%3D";

test.each(["/workOrders", "/workOrders/create", "/workOrders/edit"])(
  "%s leads to the open work orders",
  async (path) => {
    open(path);
    await expect.element(heading("Open work orders")).toBeVisible();
    expect(pathname()).toBe("/workOrders/workOrderInstances");
  },
);

test("a row says what is to be known, and opens the work order beside it or, on a phone, alone", async () => {
  await page.viewport(1280, 800);
  open("/workOrders/workOrderInstances");
  // The pattern is anchored at both ends, so an additional or lost part of the label fails the
  // test. Only the part between the number and the person is left open.
  const row = button(/^Freezer is warm, REP-7, .*, Assigned to Ben Adler, Flagged post, Unread post$/);
  await row.click();
  await expect.element(heading("Freezer is warm")).toBeVisible();
  expect(pathname()).toBe(FREEZER);
  await expect.element(page.getByRole("tab", { name: /Posts.*Unread/ })).toBeVisible();
  expect(await findFlaws(screen.place)).toEqual([]);
  await button(/^Fryer smells/).click();
  await expect.element(button("Due by: No deadline")).toBeVisible();
  // Narrowing the window with a work order open must leave the work order alone on the screen, and
  // the back button then brings the list.
  await page.viewport(390, 844);
  await expect.element(heading("Open work orders")).not.toBeInTheDocument();
  await button("Back button").click();
  await expect.element(row).toBeVisible();
  expect(await findFlaws(screen.place)).toEqual([]);
});

test("work orders of other devices appear, and failures are no empty list", async () => {
  open("/workOrders/workOrderInstances");
  await expect.element(button(/^Fryer/)).toBeVisible();
  orders = [{ ...fryer, id: "oven", name: "Oven is cold" }, freezer];
  await screen.changeRows();
  await expect.element(button(/^Oven/)).toBeVisible();
  await expect.element(button(/^Fryer/)).not.toBeInTheDocument();
  orders = [];
  await screen.changeRows();
  await expect.element(heading("No work orders in progress.")).toBeVisible();

  // Kept to be put back below. As orders is still empty by then, a successful retry shows the
  // empty list and no longer the error.
  const { workOrderInstances } = screen.answers;
  screen.answers.workOrderInstances = failing("The disk is broken");
  // Leaves the list and enters it again, so that it meets the failing answer.
  screen.store.history.push("/workOrders/main");
  await button("Open work orders").click();
  await expect.element(heading("Sorry, Kevra has encountered an error.")).toBeVisible();
  screen.answers.workOrderInstances = workOrderInstances;
  await button("Retry").click();
  await expect.element(heading("No work orders in progress.")).toBeVisible();
});

test("a search goes on behind the work order that it has found", async () => {
  await page.viewport(390, 844);
  open("/workOrders/workOrderInstances");
  await button("Search").click();
  await page.getByRole("searchbox").fill("Fryer");
  await expect.element(button(/^Freezer/)).not.toBeInTheDocument();
  await button(/^Fryer/).click();
  await button("Back button").click();
  await expect.element(page.getByRole("searchbox")).toHaveValue("Fryer");
  await page.getByRole("searchbox").fill("Xylophone");
  await expect.element(heading("No matches found.")).toBeVisible();
  await button("Clear search").click();
  await expect.element(button(/^Freezer/)).toBeVisible();
});

test("a sign-out ends the search, and people are told to log in for work orders that are not for everybody", async () => {
  open("/workOrders/workOrderInstances");
  const login = button("Log in to check for work orders assigned to your role.");
  await button("Search").click();
  await page.getByRole("searchbox").fill("Fryer");
  await expect.element(button(/^Freezer/)).not.toBeInTheDocument();
  await expect.element(login).not.toBeInTheDocument();
  // Freezer doesn't match "Fryer", so its return shows that the search text is gone.
  screen.signOut();
  await expect.element(button(/^Freezer/)).toBeVisible();
  await login.click();
  await expect.element(page.getByRole("dialog")).toBeVisible();
});

test("a deleted work order leaves the list at once, one that could not be deleted stays", async () => {
  await page.viewport(1280, 800);
  // The answers given here are spread last in open and so win over the usual ones.
  open(FREEZER, { deleteWorkOrderInstances: failing("The disk is full") });
  await button("Work order options").click();
  await expect.element(button("Email Work Order")).toBeVisible();
  await button("Delete Work Order").click();
  await expect.element(page.getByText(/delete REP-7\?/)).toBeVisible();
  await button("Yes, delete").click();
  await expect.element(page.getByText("The work order was not deleted.")).toBeVisible();
  expect(pathname()).toBe(FREEZER);
  // Only this answer says that the order is inactive. The variable orders still holds it, so the
  // row has to vanish because of the answer itself.
  screen.answers.deleteWorkOrderInstances = { workOrderInstances: [{ id: freezer.id, isActive: false }] };
  await button("Try again").click();
  // The query still includes the deleted work order.
  await expect.element(button(/^Freezer/)).not.toBeInTheDocument();
  expect(pathname()).toBe("/workOrders/workOrderInstances");
  expect(screen.writes.at(-1)?.input).toMatchObject({ workOrderInstanceIds: [freezer.id] });
});

test("a work order that another device closes stays as it is, and one that is gone says so", async () => {
  open(FREEZER);
  await expect.element(button("Work order options")).toBeVisible();
  orders = [{ ...freezer, completionTimestamp: 2000 }];
  await screen.changeRows();
  await expect.element(button("Work order options")).not.toBeInTheDocument();
  screen.store.history.push("/workOrders/edit/freezer%3D%3D");
  await expect.element(heading("This work order is closed")).toBeVisible();
  await button("Back button").click();
  // The pathname is a plain value and not a locator, so it has to be polled until the navigation
  // has happened.
  await expect.poll(pathname).toBe(FREEZER);
  screen.store.history.push("/workOrders/workOrderInstances/gone");
  await expect.element(heading("Sorry, record not found.")).toBeVisible();
});

test("something broken is reported with three taps, and the way back leads to the list", async () => {
  await page.viewport(390, 844);
  const oven = { ...fryer, id: "oven", name: "Repair", template: repair };
  open("/workOrders/workOrderInstances", {
    // Adds the new order to the list before answering, so that requests made after the saving find
    // it as well.
    createWorkOrderInstance: () => {
      orders = [oven, freezer];
      return { workOrderInstance: oven };
    },
  });
  await button("Create work order").click();
  await button("Repair").click();
  await button("Save").click();
  await expect.poll(pathname).toBe("/workOrders/workOrderInstances/oven");
  await expect.element(heading("Repair")).toBeVisible();
  expect(screen.writes).toMatchObject([
    {
      input: {
        workOrderTemplateId: "repair",
        name: "Repair",
        deadlineTimestamp: null,
        expireTimestamp: null,
        assignedPersonId: null,
      },
      personId: ana.id,
    },
  ]);
  // One step back must reach the list, so neither the choice of a template nor the form may remain
  // in the history.
  screen.store.history.goBack();
  await expect.element(button(/^Repair/)).toBeVisible();
  expect(pathname()).toBe("/workOrders/workOrderInstances");
});

test("what was searched for among the templates holds while the field is closed", async () => {
  open("/workOrders/templates");
  const search = page.getByRole("searchbox");
  // The spaces and capitals don't hinder the match with "Pests", yet the field must later show the
  // text exactly as it was typed.
  await search.fill(" PEST ");
  await expect.element(button("Repair")).not.toBeInTheDocument();
  await button("Back button").click();
  await expect.element(heading("Work Order Templates")).toBeVisible();
  await expect.element(button("Pests")).toBeVisible();
  await expect.element(button("Repair")).not.toBeInTheDocument();
  await expect.element(button("Search")).toHaveStyle({ backgroundColor: lightTheme.colors.blueA2 });
  await button("Search").click();
  await expect.element(search).toHaveValue(" PEST ");
  await button("Clear search").click();
  await expect.element(button("Repair")).toBeVisible();
});

test("the only template need not be chosen, and one without items is explained", async () => {
  // Pests loses its properties and is filtered out, which leaves one template, so the form opens
  // without a choice.
  open("/workOrders/templates", {
    workOrderTemplates: [repair, { ...pests, properties: [] }],
    createWorkOrderInstance: failing("MISSING_ITEM_TEMPLATES"),
  });
  // Typing replaces the template's name.
  await title.click();
  await userEvent.keyboard("Oven is cold");
  await button("Save").click();
  await expect.element(page.getByText("A list cannot be created at this time.")).toBeVisible();
  await button("OK, got it").click();
  await expect.element(title).toHaveValue("Oven is cold");
});

test("what is typed waits for its person, and is saved only from a template that is still there", async () => {
  open("/workOrders/create/repair");
  await title.fill("Oven is cold");
  screen.signOut();
  await expect.element(title).not.toBeInTheDocument();
  // The template disappears while nobody is signed in. The typed title must outlast that, but
  // saving has to stop before anything is written.
  screen.answers.workOrderTemplates = [];
  await screen.changeRows();
  screen.signIn();
  await expect.element(title).toHaveValue("Oven is cold");
  await button("Save").click();
  await expect.element(page.getByText("You can't make a work order from this template.")).toBeVisible();
  expect(screen.writes).toEqual([]);
});

test("a work order gets another title and person, no deadline any more, and no end by a mistap", async () => {
  open(FREEZER);
  await button("Assigned user avatar").click();
  await title.fill("Freezer is off");
  await button("Clear Due").click();
  // Opening the expiry and clearing it again must leave null, as if it had never been touched.
  await button(/^Expires/).click();
  await button("Clear Expires").click();
  await button("Clear Assigned to").click();
  await button("Save").click();
  await expect.poll(pathname).toBe(FREEZER);
  // The freezer had a deadline and a person, so their removal must be sent as null. A field that
  // is merely left out would not match here.
  expect(screen.writes).toMatchObject([
    {
      name: "updateWorkOrderInstance",
      input: {
        id: freezer.id,
        name: "Freezer is off",
        deadlineTimestamp: null,
        expireTimestamp: null,
        assignedPersonId: null,
      },
    },
  ]);
});
