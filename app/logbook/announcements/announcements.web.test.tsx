/*
 * Drives the pop-up in a browser as a person would, against query answers that each test sets and
 * a clock that moves only when told. Most tests open it through the adapter, tap through the
 * steps, then compare the recorded writes. The answers can be replaced in the middle of a test; a
 * live query sees the new ones after `changeRows` or when it is read again.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { PromisePortal, Text } from "../../components";
import { failing } from "../../testing/answers";
import { driveClock, MORNING } from "../../testing/clock";
import { findFlaws } from "../../testing/findFlaws";
import { ana, ben } from "../../testing/people";
import { drawScreen, type TestScreen } from "../../testing/screen";
import { AnnouncementsModal } from "./AnnouncementsModal";
import { AnnouncementsModalAdapter } from "./AnnouncementsModalAdapter";
import { AnnouncementsContextProvider, useAnnouncements } from "./AnnouncementsProvider";
import type { Announcement } from "./walk";

/**
 * The prompt and the labels double as ids, so they have to differ within a test. The right option
 * is put last.
 */
const question = (prompt: string, right: string, ...wrong: readonly string[]) => ({
  id: prompt,
  isActive: true,
  prompt,
  correctOption: { id: right },
  options: [...wrong, right].map((labelText) => ({ id: labelText, isActive: true, labelText })),
});
/**
 * The title doubles as the id. The file carries its html, so it counts as present on the device
 * and the announcement can be confirmed.
 */
const announcement = (title: string, ...questions: readonly ReturnType<typeof question>[]) => ({
  id: title,
  title,
  file: { id: `${title} file`, name: title, fileExtension: "html", html: `<p>${title}</p>` },
  questions,
});
const sesame = announcement("Sesame", question("Which dish?", "Carrots", "Chowder"));
const cooling = announcement("Cooling", question("Too warm?", "Heat it", "Wait"));
const party = announcement("Party");

const button = (name: string) => page.getByRole("button", { name, exact: true });
const radio = (name: string) => page.getByRole("radio", { name });
const title = (name: string) => page.getByRole("dialog", { name, exact: true });

const time = driveClock();
let screen: TestScreen;
/** Signs in and opens the pop-up. The result settles when the sign-in could go on. */
const open = (person = ana) => {
  screen.signIn(person);
  return PromisePortal.showPortalAsync(AnnouncementsModalAdapter, { personId: person.id });
};
/** Waits after each tap, since two quick ones count as one. */
const goOn = async (name: string) => {
  // The click comes first, so whatever it triggers still sees the time before the 500 ms are
  // added.
  await button(name).click();
  await time.advance(500);
};
const choose = async (option: string, then: string) => {
  await radio(option).click();
  await goOn(then);
};
const confirmed = () =>
  screen.writes.map(({ name, input }) => {
    // Checked for every write, so a mutation of another kind fails the test too.
    expect(name).toBe("createAnnouncementConfirmation");
    return [input.personId, input.announcementId, input.failedAttempts, input.completionTimestamp];
  });

beforeEach(() => {
  screen = drawScreen(null, { answers: { announcements: [sesame, cooling, party] } });
});

test("only what was answered wrong comes again, and all is confirmed when every answer is right", async () => {
  // Cooling was already failed twice in an earlier session, and counting has to go on from 2.
  screen.answers.announcementConfirmations = ({ filter }: { filter: { announcementId: string[] } }) =>
    filter.announcementId[0] === "Cooling" ? [{ failedAttempts: 2 }] : [];
  const ended = open();
  await expect.element(title("Sesame")).toBeVisible();
  expect(await findFlaws(screen.place.ownerDocument.body)).toEqual([]);
  // All three announcements come before any question. The third tap therefore leads to the first
  // question, which has Sesame's title again.
  for (const name of ["Cooling", "Party", "Sesame"]) {
    await goOn("Next");
    await expect.element(title(name)).toBeVisible();
  }
  await expect.element(button("Next")).toBeDisabled();
  // A wrong answer that is corrected before the end costs nothing: Back leads to Party, Next
  // returns to the question, and Carrots replaces Chowder. Sesame is confirmed with 0 failed
  // attempts.
  await choose("Chowder", "Back");
  await goOn("Next");
  await choose("Carrots", "Next");
  // The last step is where answers are judged. Wait is wrong, so the review screen follows instead
  // of the confirmation.
  await choose("Wait", "Done");
  await expect.element(title("Review announcements")).toBeVisible();
  // The review screen belongs to no step, and the Exit button is drawn only for a step.
  await expect.element(button("Exit")).not.toBeInTheDocument();

  // The second pass holds Cooling alone: its text first, then its question, with the earlier
  // answer cleared.
  await goOn("Review announcements");
  await expect.element(title("Cooling")).toBeVisible();
  await goOn("Next");
  await expect.element(radio("Wait")).not.toBeChecked();
  expect(screen.writes).toEqual([]);
  await choose("Heat it", "Done");
  // Completing the walk also ends through the adapter's `cancel`, so the result is the same as for
  // leaving early.
  await expect(ended).resolves.toEqual({ cancelled: true });
  // Nine taps came before the last one, 9 × 500 ms = 4.5 s, which gives 4 in whole seconds. The
  // last tap confirms before its own 500 ms pass.
  const now = MORNING / 1000 + 4;
  await expect.poll(confirmed).toEqual([
    [ana.id, "Sesame", 0, now],
    [ana.id, "Cooling", 3, now],
    [ana.id, "Party", 0, now],
  ]);
  expect(screen.store.getState().announcements.optionsSelected).toEqual([]);
});

test("answers wait for the person who gave them, and never count for the next one", async () => {
  screen.answers.announcements = [sesame];
  const first = open();
  await goOn("Next");
  await choose("Chowder", "Done");
  // After a sign-in, Escape closes the pop-up without the clean-up that Exit does, so the answers
  // stay in the store.
  await userEvent.keyboard("{Escape}");
  await first;
  void open();
  await goOn("Next");
  await expect.element(radio("Chowder")).toBeChecked();
  screen.signOut();
  await time.advance(0);
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();

  // Opening the walk for somebody else clears both the answers and the counts. Ben therefore
  // starts unchecked and ends with 0, although Ana had failed once.
  const next = open(ben);
  await goOn("Next");
  await expect.element(radio("Chowder")).not.toBeChecked();
  await choose("Carrots", "Done");
  await next;
  await expect.poll(() => confirmed().map((row) => row.slice(0, 3))).toEqual([[ben.id, "Sesame", 0]]);
});

test.each([
  ["has just expired, or was read elsewhere", async () => []],
  ["can't be read", failing("The disk is full")],
])("whoever signs in goes on when what waits for them %s", async (_name, announcements) => {
  // Neither case needs a tap: a failed query leaves no data, which the adapter treats like an
  // empty list, and it closes itself.
  screen.answers.announcements = announcements;
  await expect(open()).resolves.toEqual({ cancelled: true });
});

test("what somebody reads is over as soon as they have confirmed it on another device", async () => {
  const ended = open();
  await goOn("Next");
  // Only Party is left to read, but the walk goes on with the copy it took at the start.
  screen.answers.announcements = [party];
  await screen.changeRows();
  // The remaining steps stay, although the announcements were confirmed elsewhere.
  await expect.element(title("Cooling")).toBeVisible();
  // With nothing left the adapter closes the pop-up. The walk was not completed, so this device
  // writes nothing.
  screen.answers.announcements = [];
  await screen.changeRows();
  await expect(ended).resolves.toEqual({ cancelled: true });
  expect(screen.writes).toEqual([]);
});

test("nobody has read what the device could not show yet", async () => {
  // Has neither html nor a download, so the film is shown as a step but left out of the
  // confirmations.
  const film = { id: "film", name: "Film", fileExtension: "mp4" };
  screen.answers.announcements = [{ ...party, id: "Film", file: film }, party];
  const ended = open();
  await goOn("Next");
  await goOn("Done");
  await ended;
  await expect.poll(() => confirmed().map(([, id]) => id)).toEqual(["Party"]);
});

test("nobody is held up when it can't be saved, and everybody hears of it", async () => {
  screen.answers.announcements = [party, { ...party, id: "Picnic" }];
  screen.answers.createAnnouncementConfirmation = failing("The disk is full");
  const ended = open();
  await goOn("Next");
  await goOn("Done");
  await ended;
  await expect
    .element(page.getByText("It could not be saved that the announcements were read."))
    .toBeVisible();
  // From here on the writes succeed again.
  delete screen.answers.createAnnouncementConfirmation;
  await button("Try again").click();
  // Failed writes are recorded too: two from the first attempt and two from the second, which
  // repeats the whole list.
  await expect.poll(() => confirmed().map(([, id]) => id)).toEqual(["Party", "Picnic", "Party", "Picnic"]);
});

test("an announcement counts from its time on, and no longer once it is confirmed", async () => {
  const none = vi.fn(() => []);
  const Waiting = () => <Text>{useAnnouncements().map(({ title: name }) => name)}</Text>;
  // Replaces the screen from `beforeEach`, since this test needs the provider around a reader.
  screen.close();
  screen = drawScreen(
    <AnnouncementsContextProvider>
      <Waiting />
    </AnnouncementsContextProvider>,
    { answers: { announcements: none } },
  );
  screen.signIn(ana);
  // The first look has to happen while there is nothing. Party can then only appear through the
  // repeated reading after 60 seconds, since no row change is announced.
  await expect.poll(() => none.mock.calls.length).toBeGreaterThan(0);
  screen.answers.announcements = [party];
  await time.advance(60_000);
  await expect.element(page.getByText("Party")).toBeVisible();

  // Acts like the database: once confirmed, the announcement is gone from the list, and the live
  // queries are told before the mutation returns.
  screen.answers.createAnnouncementConfirmation = async ({ input }: { input: Record<string, unknown> }) => {
    screen.answers.announcements = [];
    await screen.changeRows();
    return { announcementConfirmation: { ...input, announcement: { id: input.announcementId } } };
  };
  const ended = open();
  await goOn("Done");
  await ended;
  await expect.element(page.getByText("Party")).not.toBeInTheDocument();
});

test("a second tap passes over nothing", async () => {
  void open();
  // No time passes between the two clicks. If both counted, Party would be shown instead of
  // Cooling.
  await button("Next").dblClick();
  await expect.element(title("Cooling")).toBeVisible();
});

test("a question that nobody can answer rightly any more is not asked", async () => {
  const [dish] = sesame.questions;
  // With Carrots withdrawn only the wrong option is left, so the question is dropped. The
  // announcement is then the single step, and its button says Done at once.
  const options = dish?.options.map((option) => ({ ...option, isActive: option.id !== "Carrots" }));
  screen.answers.announcements = [{ ...sesame, questions: [{ ...dish, options }] }];
  const ended = open();
  await goOn("Done");
  await expect(ended).resolves.toEqual({ cancelled: true });
});

test.each([
  [true, /^You will be presented with the announcement the next time/],
  [false, 'This action will cancel your "clock in".'],
])("whoever exits early is told what that means (after a sign-in: %s)", async (isFromLogin, text) => {
  const calls: string[] = [];
  const note = (name: string) => () => void calls.push(name);
  screen.close();
  // Drawn without the adapter, so that the order of the callbacks can be seen.
  screen = drawScreen(
    <AnnouncementsModal
      announcements={[sesame] satisfies readonly Announcement[]}
      personId={ana.id}
      close={note("close")}
      closeAnnouncementModal={note("closeAnnouncementModal")}
      clockInCallback={note("clockIn")}
      isFromLogin={isFromLogin}
    />,
  );
  await goOn("Next");
  await radio("Carrots").click();
  await goOn("Exit");
  await expect.element(title("Exit Announcements?").getByText(text)).toBeVisible();
  await goOn("No, continue announcements");
  // Staying keeps the answer, since only leaving clears the store.
  await expect.element(radio("Carrots")).toBeChecked();
  await goOn("Exit");
  await goOn("Yes, exit announcements");
  // The clock-in is missing from the calls: it runs only when the walk is completed.
  expect(calls).toEqual(["closeAnnouncementModal", "close"]);
  expect(screen.store.getState().announcements.optionsSelected).toEqual([]);
  expect(screen.writes).toEqual([]);
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});
