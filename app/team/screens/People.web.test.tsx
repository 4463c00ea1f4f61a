/*
 * Drives the whole people screen in a real browser, from signing in to what is sent when something
 * is saved. `open` draws the screen with canned answers. Tests then change `answers` and call
 * `changeRows` to act as another tablet, and read `writes` to see what was sent. Many of them
 * switch the signed-in person halfway, to check that rights and begun work follow the person and
 * not the screen.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { DeviceAccessLists } from "../../database/entities/company";
import { pictures } from "../../platform/pictures";
import { isAnythingUnsaved } from "../../router";
import { deviceAuthResponse, DeviceMode } from "../../state/auth/deviceAuth";
import { updateListsSetting } from "../../state/settings/deviceSettings";
import { failing, type Fields } from "../../testing/answers";
import { deferred } from "../../testing/deferred";
import { findFlaws } from "../../testing/findFlaws";
import { ana, asManager, ben } from "../../testing/people";
import { drawScreen } from "../../testing/screen";
import People from "./People";

/**
 * Ben starts as a cook and Ana as a boss. Nobody has the host role at first, so it can arrive from
 * elsewhere in a test.
 */
const cook = { id: "cook", name: "Cook" };
const boss = { id: "boss", name: "Boss" };
const host = { id: "host", name: "Host" };
const manager = asManager(ana);
const carriers = [{ id: "north", displayName: "North" }];
/**
 * Serves both the list and the single record, so the two agree until a test replaces one of them.
 */
const records = [
  {
    ...ana,
    isActive: true,
    pin: "1234",
    roles: [boss],
    phoneNumbers: [],
    emails: [],
  },
  {
    ...ben,
    isActive: true,
    pin: "5678",
    roles: [cook],
    phoneNumbers: [{ id: "phone", number: 2075550142, isPrimary: true, carrier: carriers[0] }],
    emails: [{ id: "mail", email: "ben@old.example", isPrimary: true }],
  },
];

/**
 * Answers passed in come last and so replace the defaults, as with a `person` that is protected.
 */
const open = (answers: Fields = {}) =>
  drawScreen(<People />, {
    path: "/people",
    answers: {
      people: records,
      // Looks the record up by id. Tests that put a plain object here get that object for whatever
      // id is asked.
      person: ({ id }: { readonly id: string }) => records.find((person) => person.id === id),
      roles: [boss, cook, host],
      mobileCarriers: carriers,
      ...answers,
    },
  });
const button = (name: string | RegExp) => page.getByRole("button", { name, exact: true });
/**
 * Clicks one after the other: each button is looked for once the click before it is done, since
 * "Delete" exists only after "Options" has opened. A click that fails skips the rest.
 */
const press = (...names: readonly (string | RegExp)[]) =>
  names.reduce((before, name) => before.then(() => button(name).click()), Promise.resolve());
const field = (name: string) => page.getByRole("textbox", { name, exact: true });
/** The field has only dots until somebody asks for the PIN. */
const seePin = async (pin: string) => {
  await press("Show PIN");
  await expect.element(field("PIN")).toHaveValue(pin);
  // Hidden again, so that the next call finds "Show PIN" once more.
  await press("Hide PIN");
};

// Set anew before each test, because one of them narrows the window to 390.
beforeEach(() => page.viewport(1280, 800));

test("people are found by name, number and role, in the order that somebody wants", async () => {
  const { signIn } = open();
  await expect.element(page.getByText("Log in to see the people of this location.")).toBeVisible();
  signIn();
  // Reads the rows in the order of the page, so that comparing the arrays checks the sorting too.
  const names = () =>
    page
      .getByRole("button", { name: /Ana|Ben/ })
      .elements()
      .map((row) => row.textContent);
  await expect
    .poll(names)
    .toEqual([expect.stringContaining("Ana Ruiz"), expect.stringContaining("Ben Adler")]);
  // Sorting by last name also turns the names around: "Ana Ruiz" before "Ben Adler" becomes
  // "Adler, Ben" before "Ruiz, Ana".
  await press("Filter", "Last name", "Apply");
  await expect
    .poll(names)
    .toEqual([expect.stringContaining("Adler, Ben"), expect.stringContaining("Ruiz, Ana")]);
  // Ben alone is a cook, so one row is left.
  await press("Filter", "Cook", "Apply");
  await expect.poll(names).toHaveLength(1);
  await press("Filter", "Cook", "Apply", "Search");
  // Typed without a click on a field, so "Search" has to give it the focus. The hyphen must not
  // matter: the record holds 2075550142.
  await userEvent.keyboard("555-0142");
  await expect.poll(names).toEqual([expect.stringContaining("Adler, Ben")]);
  // The search is now "555-01429", which is in no number.
  await userEvent.keyboard("9");
  await expect.element(page.getByText("No People Added")).toBeVisible();
});

test("an employee reads no PIN, and changes neither others nor their own roles", async () => {
  const { signIn, place } = open();
  signIn(ben);
  await press(/Ana Ruiz/);
  await expect.element(page.getByRole("heading", { name: "Ana Ruiz" })).toBeVisible();
  // On somebody else's record an employee finds no way to change anything, not even a disabled
  // button.
  for (const name of ["Save", "Options", "Change picture"])
    await expect.element(button(name)).not.toBeInTheDocument();
  await expect.element(field("PIN")).not.toBeInTheDocument();
  await expect.element(field("Email")).not.toBeInTheDocument();
  // Their own record shows the PIN, and the roles as plain text without a button to change them.
  await press(/Ben Adler/);
  await seePin("5678");
  await expect.element(page.getByText("Roles")).toBeVisible();
  await expect.element(button(/^View Roles/)).not.toBeInTheDocument();
  // The menu is still there for one's own photo. Deleting is missing, since nobody may delete
  // themselves.
  await press("Options");
  await expect.element(button("Take a photo")).toBeVisible();
  await expect.element(button("Delete")).not.toBeInTheDocument();
  // The check for flaws should see the screen itself, so the menu has to be gone first.
  await userEvent.keyboard("{Escape}");
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  expect(await findFlaws(place)).toEqual([]);
});

test("a manager neither reads nor changes the PIN of somebody with higher rights, who does so alone", async () => {
  const { signIn, answers, changeRows, writes } = open();
  signIn(manager);
  await press(/Ben Adler/);
  await seePin("5678");
  // Typed while the manager still has the right, to leave a change waiting when the right is lost.
  await field("PIN").fill("9999");
  // Ben rises above the manager while his record is open. The field has to vanish without a new
  // visit to the page.
  const owner = { ...records[1], isCompanyAdmin: true };
  answers.person = owner;
  await changeRows();
  await expect.element(field("PIN")).not.toBeInTheDocument();
  // The change is still waiting, so "Save" can be pressed. The right is checked again at that
  // moment, and nothing is sent.
  await press("Save");
  await expect.element(page.getByText("Only a manager can change this person.")).toBeVisible();
  expect(writes).toEqual([]);
  // Ben himself may read his PIN whatever his rights are. He sees the stored 5678, not the 9999
  // that the manager typed.
  signIn({ ...ben, isCompanyAdmin: true });
  await seePin("5678");
});

test("nobody is led to lists that a company keeps off people's own devices", async () => {
  const { signIn, store } = open();
  signIn(ben);
  await press(/Ana Ruiz/);
  // The setting alone hides nothing. The button goes once the device is also in employee mode, so
  // the two steps are checked apart.
  store.dispatch(updateListsSetting("deviceAccessLists", DeviceAccessLists.NoAccess));
  await expect.element(button("Assigned lists")).toBeVisible();
  store.dispatch(deviceAuthResponse({ deviceMode: DeviceMode.Employee }));
  await expect.element(button("Assigned lists")).not.toBeInTheDocument();
});

test("only what somebody has changed is sent, and a failure keeps it", async () => {
  const { signIn, writes, answers } = open();
  signIn(manager);
  await press(/Ben Adler/);
  await expect.element(button("Save")).toBeDisabled();
  // Without an ending such as ".example" the address is refused, and "Save" stays disabled
  // although something has changed.
  await field("Email").fill("ben@new");
  await expect.element(page.getByText("Invalid email address")).toBeVisible();
  await expect.element(button("Save")).toBeDisabled();
  await field("Email").fill("ben@new.example");
  // The first attempt fails. The typed address has to survive it, so that "Try again" has
  // something to send.
  answers.updatePerson = failing("disk full");
  await press("Save");
  await expect.element(page.getByText("The changes could not be saved.")).toBeVisible();
  await expect.element(field("Email")).toHaveValue("ben@new.example");
  // The answer carries the new address, so the record catches up with the form. Nothing differs
  // any more, and "Save" is disabled again.
  answers.updatePerson = { person: { ...records[1], emails: [{ id: "mail", email: "ben@new.example" }] } };
  await press("Try again");
  await expect.element(page.getByText("Changes saved.")).toBeVisible();
  await expect.element(button("Save")).toBeDisabled();
  // The last write is the one that succeeded. `toEqual` would fail on a PIN, a name or roles sent
  // along, which could overwrite what others have changed meanwhile.
  expect(writes.at(-1)?.input).toEqual({
    id: ben.id,
    email: "ben@new.example",
    clientMutationId: expect.any(String),
    mode: expect.anything(),
  });
});

test("a role that another tablet gives while somebody chooses stays", async () => {
  const { signIn, writes, answers, changeRows } = open();
  signIn(manager);
  await press(/Ben Adler/, "View Roles: Cook");
  // The choice is now Cook and Boss, not yet saved.
  await page.getByRole("checkbox", { name: "Boss" }).click();
  // Another tablet adds Host while the dialog is open. What was chosen counts as steps on the
  // newest roles: Cook and Host, with Boss added and Cook removed, gives Host and Boss.
  answers.person = { ...records[1], roles: [cook, host] };
  await changeRows();
  await page.getByRole("checkbox", { name: "Cook" }).click();
  await page.getByRole("dialog", { name: "Roles" }).getByRole("button", { name: "Close" }).click();
  await expect.element(button("View Roles: Boss, Host")).toBeVisible();
  await press("Save");
  // Sending the ticks as they stood when the dialog opened would lose "host". The role from the
  // record comes first and the added one after it.
  await expect.poll(() => writes).toMatchObject([{ input: { roleIds: ["host", "boss"] } }]);
});

test("what somebody has taken back undoes nothing that another tablet changes later", async () => {
  const { signIn, answers, changeRows } = open();
  signIn(manager);
  await press(/Ben Adler/);
  await field("Email").fill("ben@new.example");
  await expect.element(button("Save")).toBeEnabled();
  // Back to the stored value, which must count as no change at all. If it were kept as one, the
  // old address would hide the new one below and could be saved over it.
  await field("Email").fill("ben@old.example");
  answers.person = { ...records[1], emails: [{ id: "mail", email: "ben@own.example", isPrimary: true }] };
  await changeRows();
  await expect.element(field("Email")).toHaveValue("ben@own.example");
  await expect.element(button("Save")).toBeDisabled();
});

test("what was entered about one person goes to nobody else, and comes back with whoever entered it", async () => {
  const { signIn, signOut, answers } = open();
  signIn(manager);
  await press(/Ben Adler/);
  await field("PIN").fill("9999");
  // Leaving for another person asks first, and "Keep editing" stays with Ben and his unsaved PIN.
  await press(/Ana Ruiz/, "Keep editing");
  await seePin("9999");
  // As when a phone is turned.
  for (const width of [390, 1280]) {
    // The layout differs between the two widths, and the entered PIN has to survive the change
    // both ways.
    await page.viewport(width, 800);
    await seePin("9999");
  }
  // Signing out takes the field off the screen but keeps the entry for the manager's return.
  signOut();
  await expect.element(field("PIN")).not.toBeInTheDocument();
  signIn(manager);
  await seePin("9999");
  // "Discard" drops Ben's entry, so Ana's record shows her stored 1234 and not the 9999.
  await press(/Ana Ruiz/, "Discard");
  await expect.element(page.getByRole("heading", { name: "Ana Ruiz" })).toBeVisible();
  await seePin("1234");
  await field("PIN").fill("9999");
  // Signed in without signing out first, as when a tablet changes hands. Ana's page stays open,
  // but Ben gets neither her PIN nor the entry.
  signIn(ben);
  await expect.element(page.getByRole("heading", { name: "Ana Ruiz" })).toBeVisible();
  await expect.element(field("PIN")).not.toBeInTheDocument();
  signIn(manager);
  await seePin("9999");

  // Holds the save open, to look at the time between sending and the answer.
  const answer = deferred();
  answers.updatePerson = () => answer.promise;
  await press("Save");
  signIn(ben);
  // Ben has entered nothing himself. The manager's save is still on its way and has to count as
  // unsaved until it is answered.
  expect(isAnythingUnsaved()).toBe(true);
  answer.resolve({ person: records[0] });
  await expect.poll(isAnythingUnsaved).toBe(false);
});

test("a name is changed, and a protected person stays", async () => {
  const { signIn, writes } = open({
    person: { ...records[1], protected: true },
  });
  signIn(manager);
  // For a protected account "Delete" leads to a notice instead of the question.
  await press(/Ben Adler/, "Options", "Delete");
  await expect.element(page.getByText(/Ben Adler has a protected account/)).toBeVisible();
  await press("OK, got it", "Options", "Edit name");
  await field("Last name").fill("");
  await expect.element(page.getByText("Required")).toBeVisible();
  await expect.element(page.getByRole("dialog").getByRole("button", { name: "Save" })).toBeDisabled();
  await field("Last name").fill("Alder");
  // Enter in the field saves like the button would.
  await userEvent.keyboard("{Enter}");
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  // `toMatchObject` also compares the length of arrays, so this proves that the attempt to delete
  // wrote nothing.
  expect(writes.map(({ input }) => input)).toMatchObject([
    { id: ben.id, firstName: "Ben", lastName: "Alder" },
  ]);
});

test("somebody is deleted after a question, and gone from the list, while others go on elsewhere", async () => {
  // Months count from 0, so 2 is March. The date is in local time, and dividing by 1000 turns
  // milliseconds into the seconds that the record holds.
  const since = new Date(2026, 2, 11, 9, 30).getTime() / 1000;
  const { signIn, answers, writes, changeRows, store } = open({
    person: { ...records[1], latestClockPunch: { id: "punch", clockInTimestamp: since } },
  });
  signIn(manager);
  await press(/Ben Adler/, "Options", "Delete");
  await expect
    .element(page.getByText(/deleted there\.\s+Ben has been clocked in since Mar 11 at 9:30 AM, and will be/))
    .toBeVisible();
  // Answering no must leave Ben there, so that the same way can be taken again.
  await press("No, cancel");
  // The list loses Ben before the mutation is answered, so his row goes while the save is still
  // running.
  answers.updatePerson = async () => {
    answers.people = records.slice(0, 1);
    await changeRows();
    return { person: { id: ben.id, isActive: false } };
  };
  await press("Options", "Delete", "Yes, Delete");
  await expect.element(button(/Ben Adler/)).not.toBeInTheDocument();
  expect(writes.map(({ input }) => input)).toMatchObject([{ id: ben.id, isActive: false }]);
  // The record is still on its way out.
  const slides = document.getAnimations().filter(({ effect }) => effect?.getTiming().iterations === 1);
  // Somebody moves on while the record still slides out. The end of the slide must not pull them
  // back to the people.
  store.history.push("/lists");
  // Endless animations were left out above, as waiting for them would never end. `allSettled` is
  // needed because `finished` rejects when an animation is cancelled.
  await Promise.allSettled(slides.map(({ finished }) => finished));
  // One more frame, for whatever runs right after the slides.
  await new Promise(requestAnimationFrame);
  expect(store.history.location.pathname).toBe("/lists");
});

test.each([
  ["another name", [/Ben Adler/, "Options", "Edit name"]],
  ["a new person", ["New Person"]],
])("%s that somebody has begun waits for them, while others go on", async (_what, way) => {
  const { signIn, signOut, enterPin } = open();
  // A locator searches anew at each use, so this one serves both dialogs and every person who
  // signs in.
  const name = field("Last name");
  signIn(manager);
  await press(...way);
  await name.fill("Alder");
  signOut();
  await expect.element(name).not.toBeInTheDocument();
  // A second manager opens an empty form: the begun name belongs to the first one. With nothing
  // entered, "Close" asks no question.
  signIn(asManager(ben));
  await press("New Person");
  await expect.element(name).toHaveValue("");
  await press("Close");
  signOut();
  await press("Log in with pin");
  await enterPin(manager);
  // Signing in again brings the dialog back with the name in it. Escape then asks before anything
  // is lost.
  await expect.element(name).toHaveValue("Alder");
  await userEvent.keyboard("{Escape}");
  await press("Keep editing");
});

test("a new person is made once, whatever comes between", async () => {
  const { signIn, writes, answers, changeRows } = open();
  signIn(manager);
  await press("New Person");
  // The preset language does not count as a change, so the untouched form cannot be saved.
  await expect.element(button("Save")).toBeDisabled();
  await field("First name").fill("Cem");
  // One field is enough to enable the button. This attempt sends nothing and marks the gaps: last
  // name, roles and PIN, each with its own message.
  await press("Save");
  await expect.element(page.getByText("Unable to save. Complete required fields.")).toBeVisible();
  for (const missing of ["Required", "At least 1 must be selected", "Must be 4 numbers"])
    await expect.element(page.getByText(missing, { exact: true })).toBeVisible();
  await field("Last name").fill("Demir");
  await field("PIN").fill("12");
  await expect.element(page.getByText("Must be 4 numbers")).toBeVisible();
  await field("PIN").fill("1212");
  await press(/^View Roles/);
  await page.getByRole("checkbox", { name: "Cook" }).click();
  await page.getByRole("dialog", { name: "Roles" }).getByRole("button", { name: "Close" }).click();

  // A failed attempt keeps the dialog open with everything in it.
  answers.createPerson = failing("disk full");
  await press("Save");
  await expect.element(page.getByText(/The new person could not be saved/)).toBeVisible();
  await expect.element(field("Last name")).toHaveValue("Demir");

  const saving = deferred<void>();
  // The new person reaches the list before the mutation is answered, as can happen when rows
  // arrive on their own.
  answers.createPerson = async () => {
    await saving.promise;
    answers.people = [...records, { id: "cem", firstName: "Cem", lastName: "Demir", roles: [cook] }];
    await changeRows();
    return { person: { id: "cem" } };
  };
  await expect.element(button("Save")).toBeEnabled();
  // Focused by hand, so that both presses of Enter reach the button with no wait between them. The
  // second falls into the running save and must do nothing.
  (button("Save").element() as HTMLElement).focus();
  await userEvent.keyboard("{Enter}{Enter}");
  saving.resolve();
  await expect.element(button(/Cem Demir/)).toBeVisible();
  // The failed attempt and one more. A third write would be a second Cem.
  expect(writes).toHaveLength(2);
  expect(writes[1]?.input).toMatchObject({
    firstName: "Cem",
    lastName: "Demir",
    pin: "1212",
    preferredLanguage: "en",
    roleIds: [{ roleId: "cook", locationId: "placeholder" }],
  });
});

test("a new person is saved with the picture that was still being made ready", async () => {
  const { signIn, writes } = open();
  signIn(manager);
  await press("New Person");
  await field("First name").fill("Cem");
  await field("Last name").fill("Demir");
  await field("PIN").fill("1212");
  await press(/^View Roles/);
  await page.getByRole("checkbox", { name: "Cook" }).click();
  await page.getByRole("dialog", { name: "Roles" }).getByRole("button", { name: "Close" }).click();
  await press("Change picture", "Take a photo", "Take Picture");
  await expect.element(button("Retake")).toBeVisible();

  // Keeps the small picture unfinished for as long as the test wants.
  const thumbnail = Promise.withResolvers<readonly string[]>();
  vi.spyOn(pictures, "fit").mockReturnValueOnce(thumbnail.promise);
  // The form behind the camera has a "Save" too. The last one belongs to the camera, which closes
  // on it.
  await button("Save").last().click();
  await expect.element(button("Retake")).not.toBeInTheDocument();
  // Saving now would lose the picture, so the form waits until it is ready.
  await expect.element(button("Save")).toBeDisabled();
  thumbnail.resolve(["small.jpg"]);
  await press("Save");
  await expect
    .poll(() => writes)
    .toMatchObject([{ input: { profilePic: expect.any(String), profilePicThumbnail: "small.jpg" } }]);
});
