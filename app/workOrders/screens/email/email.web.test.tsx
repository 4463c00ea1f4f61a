/*
 * Runs the e-mail screens in a browser against a fake GraphQL server, starting from the whole work
 * order area so that routes and the way back are covered too. The variable inputs records in order
 * what reaches the server, and answer swaps the replies in the middle of a test. Before each test
 * the form is opened on top of the freezer work order, which is why a finished or discarded e-mail
 * has to end at that path. The tests cover choosing, sending, failure, lost connection and signing
 * out.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { updateSyncItem } from "../../../state/syncInfo";
import { failing, type Fields } from "../../../testing/answers";
import { deferred } from "../../../testing/deferred";
import { findFlaws } from "../../../testing/findFlaws";
import { fakeNetwork, graphQLServer } from "../../../testing/network";
import { ana, ben } from "../../../testing/people";
import { drawScreen, type TestScreen } from "../../../testing/screen";
import WorkOrders from "../WorkOrders";
import { getEmailOptions, getHistoryRows } from "./emailHistory";

// Vitest lifts this call above the imports. That works although inputs is declared further down,
// because it is read only when sendLastChanges is called.
vi.mock("../../../sync/sendLastChanges", () => ({
  // Leaves a mark in the same array as the mutation, so a test can tell which of the two came
  // first.
  sendLastChanges: () => Promise.resolve(inputs.push("what was answered")),
}));

const FREEZER = "/workOrders/workOrderInstances/freezer";
const network = fakeNetwork();
/**
 * The older e-mail comes first, and zoe is in both with different capitals, to test sorting and
 * the merging of addresses. Months count from 0, so the 1 is February. The date is built in local
 * time, so the expected text holds in any time zone, and the division by 1000 turns milliseconds
 * into seconds.
 */
const sentEmails = [
  { id: "old", createTimestamp: 1000, sentByPerson: ben, emailAddresses: ["Zoe@example.com"] },
  {
    id: "new",
    createTimestamp: new Date(2024, 1, 3, 13, 5).getTime() / 1000,
    sentByPerson: ana,
    emailAddresses: ["zoe@example.com", "cold@example.com"],
  },
];
const history = { edges: sentEmails.map((node) => ({ node })) };
const sent = { instanceManualEmail: { id: "sent" } };

let screen: TestScreen;
let inputs: unknown[];
/**
 * The resolver for sending comes after the spread, so it wraps the one given by a test instead of
 * being replaced by it. It records the input first, so even a failing attempt is on record, and
 * without a resolver of the test it answers with success.
 */
const answer = (answers: Fields) => {
  network.answer = graphQLServer({
    allInstanceManualEmails: history,
    ...answers,
    createInstanceManualEmail: ({ input }: Fields) => {
      inputs.push(input);
      const { createInstanceManualEmail: send = () => sent } = answers;
      return (send as () => unknown)();
    },
  });
};
/**
 * The exact match keeps "Send" from also finding "Send History".
 */
const button = (name: string) => page.getByRole("button", { name, exact: true });
const box = (name: string) => page.getByRole("checkbox", { name, exact: true });
const address = page.getByRole("textbox", { name: "Email address text input" });
const consent = box("Recipients consent to receive this email");
const pathname = () => screen.store.history.location.pathname;

// Inputs and replies are set before drawing, since the screen may ask the server at once. The form
// is pushed on top of the freezer path, so going back leads there.
beforeEach(async () => {
  inputs = [];
  answer({});
  screen = drawScreen(<WorkOrders />, {
    path: FREEZER,
    answers: {
      workOrderInstances: [{ id: "freezer", name: "Freezer is warm", isActive: true }],
      listTemplates: [],
    },
  });
  screen.signIn(ana);
  screen.store.history.push("/workOrders/sendEmail/freezer");
  await expect.element(page.getByRole("heading", { name: "Email work order" })).toBeVisible();
});

// The two spellings of zoe become one option in lower case, but the history keeps a row for each
// e-mail with the address as it was sent, newest e-mail first.
test("recipients of before are offered once, and every e-mail is on record for each of them", () => {
  expect(getEmailOptions(sentEmails)).toEqual(["cold@example.com", "zoe@example.com"]);
  expect(getHistoryRows(sentEmails).map(({ id, emailAddress }) => [id, emailAddress])).toEqual([
    ["new", "zoe@example.com"],
    ["new", "cold@example.com"],
    ["old", "Zoe@example.com"],
  ]);
});

// The answer is held back by a deferred promise, so the second half of the double click arrives
// while the first sending is still under way.
test("a work order goes to known and new recipients once they have agreed", async () => {
  const sending = deferred<typeof sent>();
  answer({ createInstanceManualEmail: () => sending.promise });
  await expect.element(button("Send")).toBeDisabled();
  await button("Select Recipients").click();
  await box("cold@example.com").click();
  // Apart from the spaces this address is already offered, so Add has to stay disabled.
  await address.fill(" zoe@example.com ");
  await expect.element(button("Add")).toBeDisabled();
  await address.fill("New@example.com");
  await button("Add").click();
  await expect.element(address).toHaveValue("");
  await expect.element(box("New@example.com")).toBeChecked();
  // Saved without pressing "Add" first.
  await address.fill("last@example.com");
  expect(await findFlaws(screen.place)).toEqual([]);
  await button("Save").click();
  await expect.element(button("3 recipients")).toBeVisible();
  // Three recipients are chosen by now, so it is the missing consent that keeps the button
  // disabled.
  await expect.element(button("Send")).toBeDisabled();
  await consent.click();
  await button("Send").dblClick();
  sending.resolve(sent);
  await expect.poll(pathname).toBe(FREEZER);
  // Each added address goes to the front: cold was ticked first, New came before it, and last was
  // put in front of both on saving. The mark stands before the mutation, so the answers went
  // first, and a single mutation shows that the double click sent one e-mail.
  expect(inputs).toEqual([
    "what was answered",
    {
      instanceId: "freezer",
      emailAddresses: ["last@example.com", "New@example.com", "cold@example.com"],
    },
  ]);
});

// Goes through a refused e-mail, a lost connection, a sign-out and a discarded form in turn, with
// the same recipient kept until the end.
test("what could not be sent says so and stays, and so does what was chosen while there is no connection", async () => {
  answer({ createInstanceManualEmail: failing("No such address") });
  await button("Select Recipients").click();
  await address.fill("cold@example");
  // Enter adds the address through onSubmitEditing, without the Add button.
  await userEvent.keyboard("{Enter}");
  await button("Save").click();
  await consent.click();
  await button("Send").click();
  await button("OK, got it").click();
  await expect.element(button("1 recipient")).toBeVisible();

  screen.store.dispatch(updateSyncItem("connectivityStatus", "none"));
  await expect.element(page.getByText("Sending email requires an internet connection.")).toBeVisible();
  await expect.element(button("Send")).not.toBeInTheDocument();
  screen.store.dispatch(updateSyncItem("connectivityStatus", "wifi"));
  await expect.element(button("1 recipient")).toBeVisible();
  // The form is hidden from view while nobody is signed in, and the same person finds the
  // recipient again afterwards.
  screen.signOut();
  await expect.element(button("1 recipient")).not.toBeInTheDocument();
  screen.signIn(ana);
  await expect.element(button("1 recipient")).toBeVisible();

  // Leaving asks first because a recipient is chosen. Keep editing stays on the form, so the
  // second press of the button asks again.
  await button("Back button").click();
  await button("Keep editing").click();
  await button("Back button").click();
  await button("Discard").click();
  await expect.poll(pathname).toBe(FREEZER);
});

// The address is typed but not added when the sign-out comes. It must outlast the login, and Save
// then adds and ticks it, which gives one recipient.
test("whoever was signed out while they chose recipients goes on with them", async () => {
  await button("Select Recipients").click();
  await address.fill("boss@example.com");
  screen.signOut();
  await expect.element(page.getByRole("heading", { name: "Log in to go on here." })).toBeVisible();
  screen.signIn(ana);
  await button("Save").click();
  await expect.element(button("1 recipient")).toBeVisible();
});

test("a history that can't be read is no empty one", async () => {
  answer({ allInstanceManualEmails: failing("Too busy") });
  // Moves to another work order, as the history of the freezer was already asked for with an
  // answer that works. The failing reply has to be in place before this.
  screen.store.history.replace("/workOrders/sendEmail/oven");
  await button("Send History").click();
  await expect.element(page.getByText("The send history could not be read")).toBeVisible();
  answer({});
  await button("Retry").click();
  await expect.element(page.getByText("Recipient: cold@example.com")).toBeVisible();
  // The newer e-mail went to two recipients, so its sender and time appear in two rows and the
  // first is taken.
  await expect.element(page.getByText("Sent by: Ana Ruiz").first()).toBeVisible();
  await expect.element(page.getByText("02/03/24 01:05 pm").first()).toBeVisible();
  await button("Done").click();
  await expect.element(button("Done")).not.toBeInTheDocument();
});
