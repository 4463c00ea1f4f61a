/*
 * Tests the posts of a work order in a browser, through the whole `WorkOrders` screen and with
 * prepared answers to its queries. `open` draws the screen at the path of one work order and
 * returns the means to change its notes and to look at what was written. The tests sign somebody
 * in, act on the cards and the comment field, and check both the screen and the writes. Notes are
 * listed newest first, so the first one given stands at the bottom.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { failing, type Fields } from "../../../testing/answers";
import { deferred } from "../../../testing/deferred";
import { findFlaws } from "../../../testing/findFlaws";
import { forgetQueries } from "../../../testing/forgetQueries";
import { ana, ben } from "../../../testing/people";
import { drawScreen } from "../../../testing/screen";
import WorkOrders from "../WorkOrders";

// 13:05 on 3 February 2024, in any time zone.
const createTimestamp = new Date(2024, 1, 3, 13, 5).getTime() / 1000;
/**
 * `more` is spread last and so replaces the defaults: a post by Ben without a flag, comments or
 * readers.
 */
const post = (id: string, body: string, more: Fields = {}) => ({
  id,
  body,
  createTimestamp,
  flagType: "NONE",
  author: ben,
  noteActions: [],
  noteReaders: [],
  ...more,
});
const hum = post("hum", "It hums");
/**
 * Ana has read this one, `mine` is her own, and `hum` has no readers. When she opens all three,
 * `hum` is the only unread post.
 */
const smoke = post("smoke", "It smokes", {
  flagType: "FLAGGED",
  noteActions: [{ id: "comment", body: "Where?", createTimestamp, flagType: "FLAGGED", author: ana }],
  noteReaders: [{ id: "receipt", createTimestamp, reader: ana }],
});
const mine = post("mine", "I call them", { author: ana });

/**
 * `change` replaces `shown` and has the screen read again, which is how posts arrive or vanish
 * while it is open.
 */
const open = (notes: readonly Fields[], more: Fields = {}) => {
  let shown = notes;
  const screen = drawScreen(<WorkOrders />, {
    path: "/workOrders/workOrderInstances/freezer/posts",
    answers: {
      listTemplates: [],
      // A function, so that each read sees the current `shown` and not the notes from the start.
      workOrderInstances: () => [
        { id: "freezer", name: "Freezer is warm", isActive: true, notes: shown, ...more },
      ],
    },
  });
  const change = (next: readonly Fields[]) => {
    shown = next;
    return screen.changeRows();
  };
  // Opening the screen can send `markNotesReadByPerson` by itself. Names that begin with "mark"
  // are left out, so that the tests compare only what somebody wrote.
  return { screen, change, written: () => screen.writes.filter(({ name }) => !name.startsWith("mark")) };
};
/**
 * Without `exact`, "Post" would also match "Write a post".
 */
const button = (name: string) => page.getByRole("button", { name, exact: true });
/**
 * Matches text anywhere in the card, its comments included.
 */
const card = (text: string) => page.getByRole("listitem").filter({ hasText: text });
const comment = page.getByRole("textbox", { name: "Comment" });
const commentOn = (text: string) => card(text).getByRole("button", { name: "Add comment button" }).click();

test("posts are read by whoever signs in, the newest at the end, and count as read then", async () => {
  await page.viewport(390, 844);
  const { screen } = open([hum, smoke, mine]);
  await expect.element(page.getByText("Log in to access posts")).toBeVisible();
  screen.signIn(ana);
  // `hum` is the first of the three and thus at the bottom. That it is in view without any
  // scrolling shows that the list begins at its end.
  await expect.element(card("It hums")).toBeInViewport();
  await expect.element(card("It hums").getByText("Feb 3, 2024 at 1:05 PM")).toBeVisible();
  for (const [text, ...counts] of [
    ["It hums", "0 comments", "0 views"],
    ["It smokes", "1 comment", "1 view"],
  ] as const)
    for (const count of counts)
      await expect.element(card(text).getByText(count, { exact: true })).toBeInTheDocument();
  await expect.element(card("It smokes").getByTestId("earmark-icon")).toBeInTheDocument();
  // Polled, since the write leaves from an effect. `toMatchObject` also compares the length of the
  // array, so a second write would fail here.
  await expect
    .poll(() => screen.writes)
    .toMatchObject([{ name: "markNotesReadByPerson", input: { noteIds: ["hum"] }, personId: ana.id }]);
  expect(await findFlaws(screen.place)).toEqual([]);
  await button("1 view").click();
  await expect
    .element(page.getByRole("dialog", { name: "Entry readers" }).getByText("Ana Ruiz"))
    .toBeVisible();
});

test("posts can mention everybody, since whoever opens the work order reads them", async () => {
  const { screen } = open([post("hum", "It hums", { author: ana, linkType: 3 })]);
  Object.assign(screen.answers, { people: [ana, ben] });
  screen.signIn(ana);
  const offer = page.getByRole("option", { name: "Ben Adler" });
  await commentOn("It hums");
  await comment.fill("@");
  await expect.element(offer).toBeVisible();
  // An emptied field closes on "Cancel" alone. With text in it, "Discard" has to be pressed as
  // well, as a later test does.
  await comment.clear();
  await button("Cancel").click();
  await button("New thread").click();
  await page.getByRole("textbox", { name: "Note" }).fill("@");
  await expect.element(offer).toBeVisible();
});

test("a comment that could not be saved is there again", async () => {
  const { screen, written } = open([hum, smoke]);
  screen.signIn(ana);
  // Makes the save fail, after which the field has to be back with its text.
  screen.answers.addActionToNote = failing("The disk is full");
  await commentOn("It hums");
  await expect.element(comment).toHaveFocus();
  await comment.fill("Since Monday");
  await button("Post").click();
  await expect.element(page.getByText("The comment was not posted.")).toBeVisible();
  await expect.element(comment).toHaveValue("Since Monday");

  // Takes the failing answer away, so that the same button succeeds on the second press.
  delete screen.answers.addActionToNote;
  await button("Post").click();
  // The comment field had the focus and is gone, so the button that replaces it has to pick the
  // focus up.
  await expect.element(button("New thread")).toHaveFocus();
  await commentOn("It smokes");
  await button("Resolve").click();
  await expect.element(comment).not.toBeInTheDocument();
  // The failed attempt was recorded as the first write, and `slice(1)` skips it. "Resolve" sends a
  // comment with an empty body, and the flag type carries the meaning.
  expect(written().slice(1)).toMatchObject([
    { name: "addActionToNote", input: { noteId: "hum", body: "Since Monday", flagType: "NONE" } },
    { name: "addActionToNote", input: { noteId: "smoke", body: "", flagType: "RESOLVED" } },
  ]);
});

test("a comment that fails late leaves alone what was begun meanwhile, and can be tried again", async () => {
  const { screen, written } = open([hum]);
  screen.signIn(ana);
  // Holds the save open, so that a second comment can be begun before the first one fails.
  const saving = deferred<Fields>();
  screen.answers.addActionToNote = () => saving.promise;
  await commentOn("It hums");
  await comment.fill("Since Monday");
  await button("Post").click();
  // The field closes on "Post" without waiting for the answer, so the same post can be selected
  // again at once.
  await commentOn("It hums");
  await comment.fill("And it drips");
  saving.reject(new Error("The disk is full"));
  await expect.element(page.getByText("The comment was not posted.")).toBeVisible();
  await expect.element(comment).toHaveValue("And it drips");
  delete screen.answers.addActionToNote;
  await button("Try again").click();
  // Index 0 is the rejected attempt and index 1 the repeated one. It must carry the first text,
  // although the field holds the second by now.
  await expect.poll(() => written().at(1)?.input).toMatchObject({ body: "Since Monday" });
  await expect.element(comment).toHaveValue("And it drips");
  await comment.clear();
});

test("a comment stays readable when its post or the whole work order is removed elsewhere", async () => {
  const { screen, change } = open([post("drip", "It drips"), smoke]);
  screen.signIn(ana);
  await commentOn("It drips");
  await comment.fill("Since Monday");
  // Removes `drip` while its comment is being written. `selectedId` still names it, so the foot
  // changes to the unposted text.
  await change([smoke]);
  await expect.element(page.getByText(/has been removed/)).toBeVisible();
  await expect.element(page.getByText("Since Monday")).toBeVisible();
  await button("Close").click();
  await expect.element(button("New thread")).toBeVisible();

  await commentOn("It smokes");
  await comment.fill("Since noon");
  // Now the work order itself is missing from the answer. No list of posts is left, yet the text
  // still has to be readable beside the message.
  screen.answers.workOrderInstances = [];
  await screen.changeRows();
  await expect.element(page.getByText("Sorry, record not found.")).toBeVisible();
  await expect.element(page.getByText("Since noon")).toBeVisible();
});

test("a comment waits for its author, whoever signs in meanwhile and whatever they read and change", async () => {
  const { screen, change } = open([hum, smoke]);
  screen.signIn(ana);
  await commentOn("It smokes");
  await comment.fill("From below");
  screen.signOut();
  await expect.element(comment).not.toBeInTheDocument();
  screen.signIn(ben);
  await expect.element(button("New thread")).toBeVisible();
  // The key of a draft includes the person, so Ben does not get the comment that Ana began on the
  // same post.
  await expect.element(comment).not.toBeInTheDocument();
  // `smoke` stays, so the draft still has its post when Ana returns. `hum` goes and `mine` comes,
  // which tells old rows from new ones further down.
  await change([smoke, mine]);
  await expect.element(card("I call them")).toBeVisible();
  await button("Back button").click();
  screen.store.history.push("/workOrders/templates");
  await expect.element(button("New thread")).not.toBeInTheDocument();
  forgetQueries();
  screen.signOut();
  await expect.element(page.getByText("Log in to go on here.")).toBeVisible();
  // Keeps the next read waiting. Until it resolves, Ana sees the earlier rows with `hum`, and
  // afterwards `mine` in its place. Her draft must stand in the field in both states.
  const read = deferred<readonly Fields[]>();
  // Picked up before it is replaced, because the original function supplies the rows that the
  // waiting read resolves with.
  const { workOrderInstances } = screen.answers;
  screen.answers.workOrderInstances = () => read.promise;
  screen.signIn(ana);
  await button("Continue").click();
  await expect.element(comment).toHaveValue("From below");
  await expect.element(card("It hums")).toBeVisible();
  read.resolve((workOrderInstances as () => readonly Fields[])());
  await expect.element(card("I call them")).toBeVisible();
  await expect.element(card("It hums")).not.toBeInTheDocument();
  await expect.element(comment).toHaveValue("From below");
  await button("Cancel").click();
  await button("Discard").click();
  await expect.element(comment).not.toBeInTheDocument();
});

test("who answers a post further up sees it while they write, and then their comment", async () => {
  // In this low window, `hum` stands at the top of the list with four later posts below it, so
  // answering it means leaving the end.
  await page.viewport(390, 700);
  const others = ["1", "2", "3", "4"].map((id) => post(id, `Later ${id}`));
  const { screen, change } = open([...others, hum]);
  screen.signIn(ana);
  await commentOn("It hums");
  await expect.element(card("It hums").getByText("It hums")).toBeInViewport({ ratio: 1 });
  // Four lines make the field taller and take room from the list. The ratio of 1 demands that the
  // text of the post stays wholly in view.
  await comment.fill("Since\nMonday\nat\nseven");
  await expect.element(card("It hums").getByText("It hums")).toBeInViewport({ ratio: 1 });
  await button("Post").click();
  // The saved comment arrives with the next read and makes the card grow. Nobody has scrolled
  // since, so the list has to follow the end of that card.
  await change([
    ...others,
    { ...hum, noteActions: [{ id: "comment", body: "Since Monday", createTimestamp, author: ana }] },
  ]);
  await expect.element(page.getByText("Since Monday")).toBeInViewport({ ratio: 1 });

  // Back at the end, new posts scroll into view again.
  await commentOn("Later 1");
  await comment.fill("Yes");
  await button("Post").click();
  await expect.element(comment).not.toBeInTheDocument();
  // "Later 1" was the newest post, so closing its field leaves the list at its end. From there
  // `new`, which is put first and drawn last, has to come into view.
  await change([post("new", "Newest"), ...others, hum]);
  await expect.element(card("Newest")).toBeInViewport({ ratio: 1 });
});

test("whoever reads or writes posts sees that the work order is closed", async () => {
  const { screen, change } = open([], { completionTimestamp: createTimestamp });
  screen.signIn(ana);
  const closing = page.getByText("Closed: Feb 3, 2024 @ 1:05 PM");
  await expect.element(closing).toBeVisible();
  // Goes from the empty state to the list of posts. Each draws the notice in its own place, so it
  // is checked before and after.
  await change([hum]);
  await expect.element(card("It hums")).toBeVisible();
  await expect.element(closing).toBeVisible();
});

test("the first post begins the conversation", async () => {
  const { screen, change, written } = open([]);
  screen.signIn(ana);
  await button("Write a post").click();
  await page.getByRole("textbox", { name: "Note" }).fill("It hums");
  await button("Post").click();
  // The link id comes from the path, and with the link type it ties the note to this work order.
  await expect
    .poll(written)
    .toMatchObject([{ name: "createNote", input: { body: "It hums", linkId: "freezer", linkType: 3 } }]);
  await change([hum]);
  await expect.element(card("It hums")).toBeVisible();
});
