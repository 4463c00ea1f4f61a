import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { Button, usePromisePortal } from "../../components";
import { NETWORK_STATUS } from "../../core/constants";
import { NoteLinkType } from "../../database/entities/notes";
import { updateSyncItem } from "../../state/syncInfo";
import { findFlaws } from "../../testing/findFlaws";
import { fakeNetwork, graphQLServer } from "../../testing/network";
import { ana, asLogbookReader, ben, cem } from "../../testing/people";
import { drawScreen } from "../../testing/screen";
import { NoteViewerModal } from "./NoteViewerModal";

const network = fakeNetwork();

const Opener = () => {
  const { showPortal } = usePromisePortal();
  return <Button onPress={() => showPortal(NoteViewerModal, { noteId: "note" })}>Open</Button>;
};

const noteReaders = [{ id: "receipt", createTimestamp: 1_773_214_020, reader: ben }];
const node = {
  __typename: "Note",
  id: "note",
  isActive: true,
  body: "The fryer leaks",
  author: ana,
  noteReaders,
};
const button = (name: string) => page.getByRole("button", { name, exact: true });
const title = (name: string) => page.getByRole("heading", { name, exact: true });
const comment = page.getByRole("textbox", { name: "Comment" });

test("a note shows its readers, and says when it was removed elsewhere", async () => {
  const screen = drawScreen(<Opener />, { answers: { node } });
  screen.signIn(ana);
  await button("Open").click();
  await expect.element(title("Logbook Entry")).toBeVisible();
  await comment.fill("I call them");
  await button("Readers: 1").click();
  await expect.element(title("Entry Readers")).toBeVisible();
  await expect.element(page.getByText("Ben Adler")).toBeVisible();
  expect(await findFlaws(screen.place)).toEqual([]);

  screen.answers.node = { ...node, isActive: false };
  await screen.changeRows();
  await expect.element(title("Logbook Entry Removed")).toBeVisible();
  await expect.element(title("Entry Readers")).not.toBeInTheDocument();
  await expect.element(page.getByText("I call them")).toBeVisible();
  await page.getByText("Close", { exact: true }).click();
  await expect.element(title("Logbook Entry Removed")).not.toBeInTheDocument();
});

test("a comment can mention the note's author, and nobody who may not read it", async () => {
  const people = [ana, ben, asLogbookReader(cem)];
  drawScreen(<Opener />, { answers: { node, people } }).signIn(asLogbookReader(cem));
  await button("Open").click();
  await comment.fill("@");
  await expect.element(page.getByRole("option", { name: "Ana Ruiz" })).toBeVisible();
  await expect.element(page.getByRole("option", { name: "Ben Adler" })).not.toBeInTheDocument();
});

test("it waits with the comment that somebody had begun", async () => {
  const screen = drawScreen(<Opener />, { answers: { node } });
  screen.signIn(ana);
  await button("Open").click();
  await comment.fill("I call them");
  screen.signOut();
  await expect.element(title("Logbook Entry")).not.toBeInTheDocument();
  screen.signIn(ana);
  await expect.element(comment).toHaveValue("I call them");
});

test.each([
  ["an item that the device has no more", { linkId: "item", linkType: NoteLinkType.ItemResult }, 1],
  ["a list", { linkId: "list", linkType: null }, 0],
])("a note on %s asks the server for the item: %s", async (_, link, previews) => {
  const screen = drawScreen(<Opener />, { answers: { node: { ...node, ...link, itemResult: null } } });
  screen.signIn(ana);
  await button("Open").click();
  await expect.element(page.getByText("The fryer leaks")).toBeVisible();
  await expect.element(page.getByText("Unable to load preview.")).toHaveLength(previews);
});

test("a note of another location can be read, and no more", async () => {
  network.answer = graphQLServer({ node });
  const screen = drawScreen(<Opener />, { answers: { node: null } });
  screen.store.dispatch(updateSyncItem("connectivityStatus", NETWORK_STATUS.WIFI));
  screen.signIn(ben);
  await button("Open").click();
  await expect.element(page.getByText("The fryer leaks")).toBeVisible();
  await screen.changeRows();
  await expect.element(title("Logbook Entry")).toBeVisible();
  await expect.element(comment).not.toBeInTheDocument();
  expect(screen.writes).toEqual([]);
});
