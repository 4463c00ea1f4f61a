/*
 * Runs the list screens in a real browser against prepared answers, from choosing a template to
 * saving a new or an existing list. Each test calls `open`, which draws the screens at a path and
 * signs somebody in, then works through visible buttons and fields. Results are checked in what
 * the page shows, in the route held by the store and in the recorded writes. The tests share one
 * `screen` variable, so `open` has to come first. Answers can be replaced while a test runs, to
 * play changes made elsewhere or a server that recovers.
 */
import { expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { nowInSeconds } from "../../../core/time";
import { selectCanManageList } from "../../../items/state/lists";
import { selectRouteLocation } from "../../../router";
import { selectAuthedPersonId } from "../../../state/auth/personAuth";
import { failing, type Fields } from "../../../testing/answers";
import { stopClock } from "../../../testing/clock";
import { deferred } from "../../../testing/deferred";
import { findFlaws } from "../../../testing/findFlaws";
import { forgetQueries } from "../../../testing/forgetQueries";
import { ana, ben } from "../../../testing/people";
import { drawScreen, type TestScreen } from "../../../testing/screen";
import Lists from "../Lists";

/**
 * In seconds, like the timestamps of the lists.
 */
const HOUR = 3600;
const cook = { id: "cook", name: "Cook" };
const kitchen = { id: "kitchen", name: "Kitchen" };
/**
 * Lies in the kitchen folder and is meant for cooks, which the tests for folders and for assigned
 * people rely on.
 */
const opening = {
  id: "opening",
  title: "Opening",
  defaultAdHocDueDuration: 2,
  defaultAdHocDueDurationInterval: "HOUR",
  listFolder: { id: kitchen.id },
  rolesAssigned: [cook],
};

let screen: TestScreen;
/**
 * Answers given by a test replace the defaults of the same name as a whole. By default Ana has no
 * role and Ben is a cook, so Ben alone fits a template for cooks.
 */
const open = (path: string, answers: Fields = {}) => {
  screen = drawScreen(<Lists />, {
    path,
    answers: {
      listFolders: [kitchen, { id: "cellar", name: "Cellar" }],
      listTemplates: [opening, { id: "fire", title: "Fire drill" }],
      listTemplate: opening,
      listInstances: [],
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
const title = page.getByRole("textbox", { name: "Title" });
const pathname = () => selectRouteLocation(screen.store.getState()).pathname;
/**
 * Waits until the store names nobody, so that the next step of a test does not run while the
 * session is still ending.
 */
const signOut = () => {
  screen.signOut();
  return expect.poll(() => selectAuthedPersonId(screen.store.getState())).toBeUndefined();
};

test("a template is found in its folder or by its name", async () => {
  open("/lists/add");
  await expect.element(button("Fire drill")).toBeVisible();
  // The template lies in the kitchen folder, so the top level must not show it, yet the search
  // below has to find it from there.
  await expect.element(button("Opening")).not.toBeInTheDocument();
  await button("Search").click();
  await page.getByRole("searchbox").fill("open");
  await expect.element(button("Opening")).toBeVisible();
  await expect.element(button("Fire drill")).not.toBeInTheDocument();
  // This closes the search and does not leave the screen, which is why the kitchen folder can be
  // pressed next.
  await button("Back button").click();
  await button("Kitchen").click();
  await expect.element(page.getByRole("heading", { name: "Kitchen" })).toHaveFocus();
  await button("Opening").click();
  await expect.element(title).toHaveValue("Opening");
  // The 2 and HOUR of the template have gone through the query string and come out as the form's
  // due time.
  await expect.element(page.getByText("within 2 Hours")).toBeVisible();
});

test("a list gets what was set, for somebody who may do it, and what is typed stays", async () => {
  // The clock stands still, since the message goes after two seconds.
  stopClock();
  const list = { id: "new", displayTimestamp: 1, assignedPerson: ben };
  open("/lists/listTemplateConfiguration/opening?dueTime=2&dueTimeInterval=HOUR&mode=MANAGE", {
    createListInstance: { listInstance: list },
  });
  // The spaces around the title are there on purpose: the field keeps them, and the saved title
  // must be without them.
  await title.fill(" Early opening ");
  // The template is renamed while the form is open. The typed title has to survive the new answer.
  screen.answers.listTemplate = { ...opening, title: "Opening the kitchen" };
  await screen.changeRows();
  await expect.element(title).toHaveValue(" Early opening ");
  await button(/Assigned to/).click();
  // Ana lacks the cook role that the template asks for, so she is not offered.
  await expect.element(page.getByRole("radio", { name: "Ana Ruiz" })).not.toBeInTheDocument();
  await page.getByRole("radio", { name: "Ben Adler" }).click();
  await expect.element(page.getByText("Ben Adler")).toBeVisible();
  await button("Save").click();
  await expect.element(page.getByText("List created")).toBeVisible();
  const input = screen.writes[0]?.input;
  // The deadline is relative to the display time that was sent: two hours make it 7200 seconds
  // later.
  const from = input?.displayTimestamp as number;
  expect(input).toMatchObject({
    listTemplateId: "opening",
    title: "Early opening",
    deadlineTimestamp: from + 2 * HOUR,
    assignedPersonId: ben.id,
  });
  // The display time comes from the moment at which the form was opened, so it is compared with
  // some tolerance.
  expect(Math.abs(from - nowInSeconds())).toBeLessThan(HOUR);
  // The list isn't opened, since it is for somebody else.
  expect(pathname()).toBe("/lists/listInstances");
});

// Both cases start with the mode ALL and assign the list to Ben. With the template among the
// manageable ones the route ends in MANAGE and no message names Ben; without it the mode stays ALL
// and one message does.
test.each([
  ["finds it under those to manage", [opening], "MANAGE", 0],
  ["hears who has it, where others manage", [], "ALL", 1],
])("whoever makes a list for somebody else %s", async (_what, managed, mode, count) => {
  stopClock();
  // The same field answers two questions: which templates the person manages, and which ones can
  // be used. The filter tells them apart.
  const listTemplates = ({ filter }: { readonly filter: Fields }) =>
    filter.isManageable ? managed : [opening];
  open("/lists/listTemplateConfiguration/opening?mode=ALL", {
    createListInstance: { listInstance: { id: "new", displayTimestamp: 1, assignedPerson: ben } },
    listTemplates,
  });
  // The saved list is handled according to this right, so the store has to know it before the
  // button is pressed.
  await expect.poll(() => selectCanManageList(screen.store.getState(), opening.id)).toBe(managed.length > 0);
  await button("Save").click();
  await expect.element(page.getByText("List created")).toBeVisible();
  expect(page.getByText("Assigned to Ben Adler").elements()).toHaveLength(count);
  expect(selectRouteLocation(screen.store.getState()).search).toBe(`?mode=${mode}`);
});

test("a list that could not be made leaves the form as it is, and the next try opens the list", async () => {
  open("/lists/listTemplateConfiguration/opening", { createListInstance: failing("The disk is full") });
  await title.fill("Early opening");
  await button("Save").click();
  await expect.element(page.getByText("Failed to create list, please try again")).toBeVisible();
  await expect.element(title).toHaveValue("Early opening");
  // The second try gets a good answer, and the list has no assigned person, so it is opened rather
  // than left in the overview.
  screen.answers.createListInstance = { listInstance: { id: "new", displayTimestamp: 1 } };
  await button("Try again").click();
  await expect.poll(pathname).toBe("/lists/listInstances/new");
});

test("whoever drops a list that could not be made is not asked to try again", async () => {
  open("/lists/add", { createListInstance: failing("The disk is full") });
  // The form is pushed on top of the template choice, which gives the back button a screen to
  // return to.
  screen.store.history.push("/lists/listTemplateConfiguration/opening");
  await title.fill("Early opening");
  await button("Save").click();
  await expect.element(button("Try again")).toBeVisible();
  await button("Back button").click();
  await button("Discard").click();
  await expect.element(page.getByRole("heading", { name: "List Templates" })).toBeVisible();
  // The offer to try again belongs to the discarded form and has to go with it.
  await expect.element(button("Try again")).not.toBeInTheDocument();
});

test("a list that is there gets another title and time, and is opened again", async () => {
  const list = {
    id: "early",
    instanceTitle: "Early opening",
    displayTimestamp: 1000,
    deadlineTimestamp: 5000,
    expireTimestamp: 9000,
    assignedPerson: ben,
    listTemplate: opening,
  };
  open("/lists/listInstances/early", { listInstance: list });
  // Pushed after the list itself, so that going back once the save is done lands on the list
  // again.
  screen.store.history.push("/lists/listInstanceConfiguration/early");
  await expect.element(title).toHaveValue("Early opening");
  // This is the template's own title. It is saved as null, which the expectation below checks,
  // rather than as a copy of the name.
  await title.fill("Opening");
  await button("Clear Due").click();
  await button("Save").click();
  await expect.poll(pathname).toBe("/lists/listInstances/early");
  // The cleared deadline is sent as null, while the expiry and the assigned person, which nobody
  // touched, are sent with their old values.
  expect(screen.writes.find(({ name }) => name === "updateListInstance")?.input).toMatchObject({
    id: "early",
    instanceTitle: null,
    deadlineTimestamp: null,
    expireTimestamp: 9000,
    assignedPersonId: ben.id,
  });
});

// Trying again could not help with either reason, so the form explains it and offers no such
// button.
test.each([
  ["LIST_SUBMITTED", "This list has been submitted and stays as it is."],
  ["LIST_GONE", "This list was deleted or replaced by another one."],
])("whoever changes a list that is over meanwhile (%s) hears why it stays", async (reason, text) => {
  const list = { id: "early", displayTimestamp: 1000, listTemplate: opening };
  open("/lists/listInstanceConfiguration/early", { listInstance: list, updateListInstance: failing(reason) });
  await button("Save").click();
  await expect.element(page.getByText(text)).toBeVisible();
  await expect.element(button("Try again")).not.toBeInTheDocument();
});

test("a list that is there does not end with a wrong tap on its expiry", async () => {
  const list = { id: "early", displayTimestamp: 1000, expireTimestamp: 4e9, listTemplate: opening };
  open("/lists/listInstanceConfiguration/early", { listInstance: list });
  await button(/^Expires/).click();
  await button("Specific Time").click();
  // One day before 4e9 would still be far in the future. That the form refuses the result shows
  // that the choice of a specific time does not start from the old expiry.
  await button("Day: earlier").click();
  await button("Save").click();
  await expect.element(page.getByText(/would expire before anybody can do it/)).toBeVisible();
  // The form stops before anything is sent.
  expect(screen.writes).toEqual([]);
});

test("half an hour for a list that is there begins now, and what others changed meanwhile stays", async () => {
  const list = { id: "early", displayTimestamp: 1000, expireTimestamp: 4e9, listTemplate: opening };
  open("/lists/listInstanceConfiguration/early", { listInstance: list });
  // One press sets a due time of half an hour. Counted from the list's display time of 1000 it
  // would be 2800, long past; the last expectation wants it near the present.
  await button(/^Due/).click();
  // Somebody else assigns the list to Ben while the form is open. Since this field was not touched
  // here, the new value has to show and be saved.
  screen.answers.listInstance = { ...list, assignedPerson: ben };
  await screen.changeRows();
  await expect.element(page.getByText("Ben Adler")).toBeVisible();
  await button("Save").click();
  await expect.poll(() => screen.writes).toHaveLength(1);
  const input = screen.writes[0]?.input;
  expect(input).toMatchObject({ assignedPersonId: ben.id, expireTimestamp: 4e9 });
  expect(Math.abs(Number(input?.deadlineTimestamp) - nowInSeconds())).toBeLessThan(HOUR);
});

// Covers both forms, since each has its own save with its own message and its own step afterwards.
test.each([
  ["/lists/listTemplateConfiguration/opening", "createListInstance", "List created"],
  ["/lists/listInstanceConfiguration/early", "updateListInstance", "List changed"],
])("whoever has gone on from %s while it is saved stays where they are", async (path, mutation, text) => {
  stopClock();
  const list = { id: "early", displayTimestamp: 1000, listTemplate: opening };
  // Holds the answer back until the test resolves it, which leaves time to change the screen in
  // the middle of the save.
  const answer = deferred<Fields>();
  open(path, { listInstance: list, [mutation]: () => answer.promise });
  await button("Save").click();
  await expect.element(button("Save")).toBeDisabled();
  screen.store.history.push("/lists/add");
  answer.resolve({ listInstance: list });
  await expect.element(page.getByText(text)).toBeVisible();
  // The message still appears, but the route stays where the person went.
  expect(pathname()).toBe("/lists/add");
});

test("whom a template tells about its lists can be looked up", async () => {
  const notification = {
    assignedRole: cook,
    notificationTypes: [{ type: "LIST_OVERDUE" }],
    notificationMethods: [{ method: "SMS" }],
  };
  open("/lists/listTemplateConfiguration/opening", {
    listTemplate: { ...opening, notifications: [notification] },
  });
  await button(/Notifications/).click();
  await expect.element(page.getByText(/List is overdue\s+Text Message/)).toBeVisible();
});

// Two texts appear together: the reason for this particular failure and the general one.
test("a template without items is explained", async () => {
  open("/lists/listTemplateConfiguration/opening", {
    createListInstance: failing("MISSING_ITEM_TEMPLATES"),
  });
  await button("Save").click();
  await expect.element(page.getByText("A list cannot be created at this time.")).toBeVisible();
  await expect.element(page.getByText("Failed to create list, please try again")).toBeVisible();
});

test("nobody makes a list that is over before it is shown", async () => {
  open("/lists/listTemplateConfiguration/opening?expireTime=1&expireTimeInterval=Hours");
  await button(/Expires/).click();
  await button("Specific Time").click();
  await button(/Display/).click();
  // Moves the display time, not the expiry. The list would expire about an hour from now but be
  // shown a day from now, some 23 hours after its end.
  await button("Day: later").first().click();
  await button("Save").click();
  await expect.element(page.getByText(/would expire before anybody can do it/)).toBeVisible();
  expect(screen.writes).toEqual([]);
});

test("in the morning a typed six is in the evening, and nothing is due before it is there", async () => {
  open("/lists/listTemplateConfiguration/opening");
  await button(/^Due/).click();
  await button("Specific Time").click();
  await button(/^Due/).click();
  await button(/^Display/).click();
  await page.getByRole("textbox", { name: "Hour" }).click();
  // The digits are typed in one go from the hour field: 6 for the hour, then 00 for the minutes.
  // The expected time is 6:00 PM, which lies after the chosen due time, so saving is refused.
  await userEvent.keyboard("600");
  await expect.element(button(/^Display .* at 6:00 PM/)).toBeVisible();
  await button("Save").click();
  await expect.element(page.getByText(/would be due before it is there/)).toBeVisible();
  expect(screen.writes).toEqual([]);
});

test("the form closes with the session, and templates that cannot be read are no empty list", async () => {
  open("/lists/listTemplateConfiguration/opening");
  await expect.element(title).toBeVisible();
  screen.signOut();
  // Ending the session leads away from the form to the lists.
  await expect.poll(pathname).toBe("/lists/listInstances");
  // A failed query has to show the error state; the text for having no templates would be untrue
  // here.
  screen.answers.listTemplates = failing("unreadable");
  screen.signIn();
  screen.store.history.push("/lists/add");
  await expect.element(page.getByText("Sorry, Kevra has encountered an error.")).toBeVisible();
  await expect.element(button(/Ext\. 1/)).toBeVisible();
});

test("what somebody has entered is dropped only after a question, and waits for them, hidden from others", async () => {
  const list = { id: "early", displayTimestamp: 1000, listTemplate: opening };
  open("/lists/listInstanceConfiguration/early", { listInstance: list });
  await title.fill("Early opening");
  await button("Back button").click();
  await button("Keep editing").click();
  await signOut();
  await expect.element(page.getByRole("heading", { name: "Log in to go on here." })).toBeVisible();
  // The unsaved form must not be on the page while nobody is signed in, though its content is kept
  // for the person who returns.
  await expect.element(title).not.toBeInTheDocument();
  expect(await findFlaws(screen.place)).toEqual([]);
  screen.signIn();
  // The same person has signed in again, so the typed title is back and can be saved.
  await expect.element(title).toHaveValue("Early opening");
  await button("Save").click();
  await expect.poll(() => screen.writes).toMatchObject([{ input: { instanceTitle: "Early opening" } }]);
});

test("a form that comes back is there, though the people whom it offers are still being read again", async () => {
  open("/lists/listTemplateConfiguration/opening");
  await title.fill("Early opening");
  await signOut();
  screen.store.history.push("/lists/add");
  // This promise never settles. Together with the emptied query store it keeps the people loading
  // for the rest of the test, so the form has to do without a fresh answer.
  screen.answers.people = () => new Promise(() => {});
  forgetQueries();
  screen.signIn();
  await button("Continue").click();
  await expect.element(title).toHaveValue("Early opening");
  await title.fill("Late opening");
  await expect.element(button(/^Assigned to/)).toBeVisible();
});

test.each([
  ["/lists/listInstanceConfiguration/early", "Only a manager can do this."],
  ["/lists/listTemplateConfiguration/opening", "You can't make a list from this template."],
])(
  "whoever signs in next at %s gets a form of their own, and saves only what they may",
  async (path, text) => {
    open(path, { listInstance: { id: "early", displayTimestamp: 1000, listTemplate: opening } });
    await title.fill("Early opening");
    await signOut();
    // With no templates to use or manage, Ben lacks the right in both cases, and each form gives
    // its own reason.
    screen.answers.listTemplates = [];
    screen.signIn(ben);
    // Ben sees the template's title and not what was typed before him.
    await expect.element(title).toHaveValue("Opening");
    await button("Save").click();
    await expect.element(page.getByText(text)).toBeVisible();
    expect(screen.writes).toEqual([]);
  },
);

test("whoever is offered another list after a submission can make it, and nobody who comes later", async () => {
  open("/lists/listInstances", { createListInstance: { listInstance: { id: "new" } }, listTemplates: [] });
  // The offer is tied to one person through the route state. As no template is listed for anybody
  // here, this offer is the one thing that lets Ana save.
  screen.store.history.push("/lists/listTemplateConfiguration/opening", { offeredTo: ana.id });
  await expect.element(title).toHaveValue("Opening");
  screen.signIn(ben);
  await button("Save").click();
  await expect.element(page.getByText("You can't make a list from this template.")).toBeVisible();
  screen.signIn();
  await button("Save").click();
  // Ben's refused attempt left no write, so the single one belongs to Ana.
  await expect.poll(() => screen.writes).toMatchObject([{ personId: ana.id }]);
});

test.each([
  [1280, 800],
  [390, 844],
])("at %i by %i the templates and the form can be read and reached", async (width, height) => {
  // The size is set before drawing, so the first layout already uses it. One size is wide and the
  // other narrow and tall.
  await page.viewport(width, height);
  open("/lists/add");
  await expect.element(button("Kitchen")).toBeVisible();
  expect(await findFlaws(screen.place)).toEqual([]);
  screen.store.history.push("/lists/listTemplateConfiguration/opening");
  // The expiry choice is opened first, so that its controls are examined along with the form.
  await button(/Expires/).click();
  expect(await findFlaws(screen.place)).toEqual([]);
});
