import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { stopClock } from "../../testing/clock";
import { ana, asLogbookReader, ben } from "../../testing/people";
import { drawScreen } from "../../testing/screen";
import { AppendedNotes } from "./AppendedNotes";
import { formatMentionId } from "./mentions";

const note = {
  id: "note",
  body: `The fryer leaks, ${formatMentionId(ben)}`,
  createTimestamp: 1_773_214_020,
  flagType: "FLAGGED",
  author: { ...ana, profilePic: null },
  attachment: null,
  noteReaders: [],
  noteActions: [{ id: "comment" }],
} as const;

const opened = { __typename: "Note", isActive: true, ...note };

const card = page.getByRole("button", { name: /View appended logbook note$/ });
const viewer = page.getByRole("heading", { name: "Logbook Entry" });
const refusal = page.getByText("You must be a logbook admin to view this log entry.");

const draw = () => {
  const answers = { people: [ben], node: opened };
  const screen = drawScreen(<AppendedNotes notes={[null, note]} />, { answers });
  return { ...screen, receipts: () => screen.writes.filter(({ name }) => name === "markNoteReadByPerson") };
};

test("a note says who wrote what, and that it is flagged", async () => {
  draw();
  await expect.element(page.getByText("Ana Ruiz")).toBeVisible();
  await expect.element(page.getByText("The fryer leaks, @Ben Adler")).toBeVisible();
  await expect.element(page.getByText("Flagged")).toBeVisible();
  await expect.element(page.getByRole("img", { name: "Comments: 1" })).toBeVisible();
});

test("an author opens their own note once with two quick taps, and leaves no receipt", async () => {
  stopClock();
  const screen = draw();
  screen.signIn(ana);
  await card.dblClick();
  await expect.element(viewer).toBeVisible();
  expect(screen.receipts()).toEqual([]);
});

test("whoever signs in for a note is looked at then; the logbook's people leave one receipt", async () => {
  const screen = draw();
  await card.click();
  await screen.enterPin(asLogbookReader(ben));
  await expect.element(viewer).toBeVisible();
  await expect.poll(screen.receipts).toHaveLength(1);
  screen.answers.node = { ...opened, noteReaders: [{ id: "receipt", reader: ben }] };
  await screen.changeRows();
  await page.getByRole("button", { name: "Close" }).click();
  await card.click();
  await expect.element(viewer).toBeVisible();
  expect(screen.receipts()).toMatchObject([{ input: { noteId: "note" }, personId: ben.id }]);

  screen.signOut();
  await expect.element(viewer).not.toBeInTheDocument();
});

test("others learn that the note is not for them, and leave nothing", async () => {
  const screen = draw();
  screen.signIn(ben);
  await card.click();
  await expect.element(refusal).toBeVisible();
  await expect.element(viewer).not.toBeInTheDocument();
  expect(screen.writes).toEqual([]);
});
