/*
 * Tests the labels screen as a whole in a browser: tiles, printing, search, order, idle time and
 * the layout of a phone. Queries are answered from a table of plain values and functions, and
 * printing is replaced by three mocks, so a test reads what would have been printed from their
 * calls. Time moves by a driven clock, which lets a test stop right before and right after a
 * limit. Most tests call open, act through roles and names as people do, and then look at the
 * page, the store or the mocks.
 */
import { useState } from "react";
import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { type PopupProps, TextInput } from "../../components";
import { DialogBox } from "../../components/DialogBox";
import { getScreenPortal } from "../../components/portal/PromisePortal";
import { useUnsaved } from "../../components/useUnsaved";
import { getIdleSeconds, noteActivity } from "../../core/application/activity";
import {
  ALLERGY_LABEL_ID,
  CUSTOM_LABEL_ID,
  DATE_UTILITY_ID,
  UTILITY_LABELS_SIZE,
} from "../../core/equipment";
import { findOwnLabels } from "../../core/labelNames";
import { setAppLanguage } from "../../core/languages";
import { setCloudPrinters, updateUtilityLabelSize } from "../../peripherals/state/printers";
import { updatePreferenceIn } from "../../state/settings/deviceSettings";
import { driveClock } from "../../testing/clock";
import { findFlaws } from "../../testing/findFlaws";
import { newFinger } from "../../testing/fingers";
import { ben } from "../../testing/people";
import { drawScreen } from "../../testing/screen";
import { createLabelPrinting } from "../printing/labelPrinting";
import { LoginRefused } from "../printing/LoginRefused";
import Labels from "./Labels";

// Vitest lifts this above the imports, so Labels gets the mock although it is imported earlier in
// the text.
vi.mock("../printing/labelPrinting", () => ({ createLabelPrinting: vi.fn() }));

const time = driveClock();
/**
 * Two by one matches the size "2x1" of the printer that open puts into the store.
 */
const template = { id: "t", width: 2, height: 1 };
const cold = { id: "cold", name: "Cold", color: "1E6FD9" };
const hot = { id: "hot", name: "Hot", color: "C2410C" };
const utility = { id: "utility", name: "Utility Labels", color: "607D8B" };
/**
 * What is in more comes last and wins, so a label can have another id or template than the usual
 * one.
 */
const label = (name: string, category: object, more = {}) => ({
  id: name,
  name,
  category,
  template,
  ...more,
});
/**
 * Carries a marker instead of real measures. Labels with it can't be printed before a size is
 * chosen for them.
 */
const paperSized = { id: "p", width: UTILITY_LABELS_SIZE, height: UTILITY_LABELS_SIZE };
/**
 * Tests take labels from here by position: Salad is first, Weighed second, Soup 9 third. New ones
 * belong at the end.
 */
const labels = [
  label("Salad", cold),
  label("Weighed", cold, { requiresInput: true }),
  label("Soup 9", hot),
  label("Date...", utility, { id: DATE_UTILITY_ID, template: paperSized }),
  label("Custom text...", utility, { id: CUSTOM_LABEL_ID, template: paperSized }),
];
const batch = { name: "Set-up", category: hot, labels: labels.slice(0, 1), printCollated: true };

interface Wanted {
  readonly filter?: { readonly labelCategoryIds?: readonly string[] | null; readonly productName?: string };
}
/**
 * What the queries get, by field. A function is given the arguments of its field and answers by
 * them; anything else is the answer itself.
 */
const answers = {
  labelCategories: [cold, hot, utility],
  printers: [{ id: "P1" }],
  // Without category ids, or with null, all categories count, and without a name all names do.
  // Case makes no difference, but spaces do: the text is compared as it arrives.
  labels: ({ filter: { labelCategoryIds: ids, productName = "" } = {} }: Wanted) =>
    labels.filter(
      ({ name, category }) =>
        (!ids || ids.includes((category as typeof cold).id)) &&
        name.toLowerCase().includes(productName.toLowerCase()),
    ),
  // The batch comes just where no filter is set.
  labelBatches: ({ batchFilter }: object & { batchFilter?: unknown }) => (batchFilter ? [] : [batch]),
};

const printing = {
  authenticateLabelAction: vi.fn(),
  fetchLabelDetails: vi.fn(),
  printLabels: vi.fn(),
};

// The mocks are shared by all tests. Resetting drops their calls and answers, so the usual answers
// have to be given again afterwards. The viewport is set each time because some tests leave it at
// the size of a phone, and activity is noted so that no idle time is carried over.
beforeEach(async () => {
  await page.viewport(1280, 800);
  vi.mocked(createLabelPrinting).mockReturnValue(printing);
  printing.authenticateLabelAction.mockReset().mockResolvedValue(undefined);
  // Gives back the label it was asked about, so details equal what the list holds.
  printing.fetchLabelDetails.mockReset().mockImplementation(async (found) => found);
  // True means that a printer took the labels, false that it didn't.
  printing.printLabels.mockReset().mockResolvedValue(true);
  noteActivity();
});

/**
 * Stands for something begun outside the labels. It counts as unsaved as soon as its field has
 * text.
 */
const CommentModal = ({ cancel }: PopupProps) => {
  const [text, setText] = useState("");
  useUnsaved(text !== "");
  return (
    <DialogBox title="Comment" close={cancel}>
      <TextInput label="Comment" value={text} onChangeText={setText} />
    </DialogBox>
  );
};

/**
 * Draws first and adds the printer afterwards, since the store comes with the drawn screen.
 */
const open = (path = "/labels/cold") => {
  const screen = drawScreen(<Labels />, { path, answers });
  screen.store.dispatch(setCloudPrinters([{ id: "P1", labelSize: "2x1", lastKnownStatus: "READY" }]));
  return screen;
};
/**
 * Strings must match the whole name. Where a name goes on after its first word, tests pass a
 * pattern such as /^Text/.
 */
const button = (name: string | RegExp) => page.getByRole("button", { name, exact: true });
/**
 * One entry for each call: the name of its first label, how many labels it has, and the count. One
 * tap on Salad gives ["Salad", 1, 1].
 */
const printed = () =>
  printing.printLabels.mock.calls.map(([{ labels: of, count }]) => [of[0].name, of.length, count]);

test("tiles say how their printer is", async () => {
  const { store } = open();
  await expect.element(button("Salad")).toHaveAccessibleDescription("");
  store.dispatch(setCloudPrinters([{ id: "P1", labelSize: "2x1", lastKnownStatus: "PAPER_OUT" }]));
  await expect.element(button("Salad")).toHaveAccessibleDescription("Out of labels");
});

test("labels whose names begin alike can be told apart", async () => {
  // Both begin with the same three words and differ in case and in what follows, so a tile that
  // cuts its text would hide the difference.
  const names = ["CHICKEN NOODLE SOUP, GF", "Chicken noodle soup with vegetables, lunch, gluten-free"];
  open().answers.labels = names.map((name) => label(name, cold));
  await expect.element(button(names[0]!)).toBeVisible();
  // Another font may break lines elsewhere, so heights are measured once the fonts are there.
  await document.fonts.ready;
  for (const name of names) {
    const { scrollHeight, clientHeight } = page.getByText(name, { exact: true }).element();
    // A line that is cut off has more than ten.
    expect(scrollHeight - clientHeight, name).toBeLessThan(5);
  }
});

test("whoever looks for labels of a role is told to log in", async () => {
  const { signIn, answers } = open();
  // Without a filter there is just Cold. A search finds Hot if "platter" contains the typed text,
  // so "nothing" finds no category. Hot is thus found by a search while missing from the plain
  // list, and that is when the login is offered.
  answers.labelCategories = ({ filter }: Wanted) =>
    filter ? [hot].filter(() => "platter".includes(filter.productName ?? "")) : [cold];
  const login = button("Log in");
  await button("Search").click();
  await page.getByRole("searchbox").fill("nothing");
  // The search starts after a pause of 500 milliseconds, so the missing button is checked after it
  // has run.
  await time.advance(500);
  await expect.element(login).not.toBeInTheDocument();
  await page.getByRole("searchbox").fill("platter");
  await time.advance(500);
  await expect.element(login).toBeVisible();
  signIn();
  await expect.element(login).not.toBeInTheDocument();
});

test("every tap prints one label, and a burst of them brings a tip", async () => {
  open();
  // The clock isn't moved between the taps, so they count as a burst.
  for (let tap = 0; tap < 3; tap += 1) await button("Salad").click();
  await expect.poll(printed).toEqual(Array(3).fill(["Salad", 1, 1]));
  await time.advance(500);
  await expect.element(page.getByText("Long press on a tile to print multiple labels.")).toBeVisible();
  // Lets the tip go. The single tap that follows is no burst and must not bring it back.
  await time.advance(3000);
  await button("Salad").click();
  await time.advance(500);
  await expect
    .element(page.getByText("Long press on a tile to print multiple labels."))
    .not.toBeInTheDocument();
});

test("a label that asks for something is never printed without it", async () => {
  open();
  await button("Weighed").click();
  await expect.element(page.getByRole("dialog", { name: "Weighed" })).toBeVisible();
  await button("Close").click();
  // This refusal holds for the rest of the test, not for one call.
  printing.authenticateLabelAction.mockRejectedValue(new LoginRefused());
  await button("Weighed").click();
  // Gives a late print the time to happen. An empty list would otherwise pass right after the tap.
  await time.advance(1000);
  expect(printed()).toEqual([]);
  // Other labels ask for the login at each print.
  (button("Salad").element() as HTMLElement).focus();
  // The login is still refused, yet Salad is printed: just labels that ask for something need it
  // beforehand. Shift with Enter prints a single label here.
  await userEvent.keyboard("{Shift>}{Enter}{/Shift}");
  await expect.poll(printed).toEqual([["Salad", 1, 1]]);
  const failure = page.getByText("Something went wrong. Nothing was printed.");
  await expect.element(failure).not.toBeInTheDocument();
  // A refused login showed no failure, but details that can't be fetched do.
  printing.fetchLabelDetails.mockRejectedValue(new Error("It is gone"));
  await button("Salad").click();
  await expect.element(failure).toBeVisible();
});

test("a held label asks how many, and the finger that lifts presses nothing there", async () => {
  open();
  await expect.element(button("Salad")).toBeVisible();
  const { x, y } = button("Salad").element().getBoundingClientRect();
  const finger = newFinger();
  await finger.touch(x + 20, y + 20);
  await expect.element(page.getByRole("dialog")).toBeVisible();
  // Listens before the finger lifts, or the event would be missed. On window it comes after the
  // handlers of the elements, and the value is read once they have run.
  const lifted = new Promise<Event>((resolve) =>
    window.addEventListener("touchend", resolve, { once: true }),
  );
  await finger.lift();
  // Otherwise a browser presses what is there by now.
  expect((await lifted).defaultPrevented).toBe(true);
});

test("labels without a size need one, and then ask what they say", async () => {
  const { store } = open("/labels/utility");
  await button("Date...").click();
  await expect.element(page.getByText(/You find “Utility label size” above/)).toBeVisible();
  await button("Ok").click();
  await button("Utility label size").click();
  await page.getByRole("menuitem", { name: "2x1" }).click();
  // The size is kept in the store, so the second tap on the tile goes straight to its questions.
  expect(store.state.printers.utilityLabelSize).toBe("2x1");
  await button("Date...").click();
  await page.getByRole("switch", { name: "Include person name" }).click();
  await button("Print").click();
  // The label began with a template without data. A layout with a content column shows that one
  // was made for the chosen size.
  await expect
    .poll(() => printing.printLabels.mock.lastCall?.[0])
    .toMatchObject({
      count: 1,
      labels: [{ id: DATE_UTILITY_ID, template: { data: { layout: { columns: { contentColumn: {} } } } } }],
    });
});

test("one's own words stay until a printer takes them, as often as wanted", async () => {
  const { store, signIn, signOut } = open("/labels/utility");
  store.dispatch(updateUtilityLabelSize("2x1"));
  signIn();
  await button("Custom text...").click();
  await expect.element(button("Print")).toBeDisabled();
  await button(/^Text/).click();
  await userEvent.keyboard("Guests");
  // Removes "Guests", so that just the words typed afterwards may reach the printer.
  await button("Clear").click();
  await userEvent.keyboard("Staff only");
  // The text's window closes when its person is signed out.
  signOut();
  // Runs what is due at once, without letting time pass.
  await time.advance(0);
  await button(/^Quantity/).click();
  // The letter is dropped, and 12 is what gets printed.
  await userEvent.keyboard("12a");
  await button("Go back").click();
  await time.advance(1000);
  // Holds for the first print alone; the second falls back to true. After the failure the words
  // must still be there, so Escape asks before it closes, and the same label can be sent again.
  printing.printLabels.mockResolvedValueOnce(false);
  await button("Print").click();
  await userEvent.keyboard("{Escape}");
  await button("Keep editing").click();
  await button("Print").click();
  await expect.element(button("Print")).not.toBeInTheDocument();
  const taken = { count: 12, labels: [{ template: { templateVars: { item1: { input: "Staff only" } } } }] };
  // Both attempts carry the same words and count, though just the second one was taken.
  expect(printing.printLabels.mock.calls).toMatchObject([[taken], [taken]]);
});

const turnIntoPhone = async () => {
  await page.viewport(390, 844);
  // Waits until the page knows its new size.
  await new Promise(requestAnimationFrame);
};
/**
 * Makes a plain object of the rectangle, so that toEqual compares its numbers.
 */
const placeOf = (name: string) => button(name).element().getBoundingClientRect().toJSON();

test("what is printed most follows the company, and no tile of it moves meanwhile", async () => {
  // Each tile has a row of its own.
  await turnIntoPhone();
  const { answers: given, changeRows, store } = open("/labels/frequently-printed-category");
  store.dispatch(updatePreferenceIn(["labels", "cardSize"], "large"));
  // Takes the batch away and lets the queries answer anew: Set-up has to go without a reload.
  given.labelBatches = [];
  await changeRows();
  await expect.element(button("Soup 9")).toBeVisible();
  await expect.element(button("Set-up")).not.toBeInTheDocument();
  const places = [placeOf("Salad"), placeOf("Soup 9")];
  const [salad, , soup] = labels;
  // Others have printed more soup meanwhile.
  given.labels = [soup, { ...salad, requiresInput: true }];
  await changeRows();
  await expect.element(button("Weighed")).not.toBeInTheDocument();
  // The new answer has soup first and lacks Weighed, but the tiles that remain keep their places,
  // so nobody hits a wrong one.
  expect([placeOf("Salad"), placeOf("Soup 9")]).toEqual(places);
  // The places are old, but the data is new: Salad now requires input, so the tap opens a dialog
  // and prints nothing.
  await button("Salad").click();
  await expect.element(page.getByRole("dialog", { name: "Salad" })).toBeVisible();
  expect(printed()).toEqual([]);
});

test("in a category ordered by prints a new label comes last, until the order is another one", async () => {
  const { answers: given, changeRows } = open();
  const orderBy = async (name: string) => {
    await button("Options for labels").click();
    await page.getByRole("menuitem", { name }).click();
  };
  // Compares left edges, which works as long as both tiles are in one row.
  const isBefore = (one: string, other: string) => placeOf(one).left < placeOf(other).left;
  const [salad, weighed] = labels;
  // Tells the orders apart by the key in the argument: by prints Weighed comes first, otherwise
  // Salad.
  given.labels = ({ order }: { readonly order: object }) =>
    "frequentlyPrinted" in order ? [weighed, salad] : [salad, weighed];
  await orderBy("Frequently printed");
  await expect.poll(() => isBefore("Weighed", "Salad")).toBe(true);
  // From here the answer is the same for both orders, with Apples first. The screen still puts it
  // last, behind the tiles that were there.
  given.labels = [label("Apples", cold), salad, weighed];
  await changeRows();
  await expect.element(button("Apples")).toBeVisible();
  expect([isBefore("Weighed", "Salad"), isBefore("Salad", "Apples")]).toEqual([true, true]);
  // With a new order the answer is taken as it comes, so Apples moves to the front.
  await orderBy("Sort A to Z");
  await expect.poll(() => isBefore("Apples", "Salad")).toBe(true);
});

test("a search finds labels of all categories once the typing pauses", async () => {
  open();
  await button("Search").click();
  // No name contains an s between two spaces, so a result shows that the spaces were removed
  // before the query.
  await userEvent.keyboard(" s ");
  // One millisecond short of the pause, nothing may be found yet.
  await time.advance(499);
  await expect.element(button("Soup 9")).not.toBeInTheDocument();
  await time.advance(1);
  await expect.element(button("Soup 9")).toBeVisible();
  await expect.element(page.getByRole("heading", { name: "Hot" })).toBeVisible();
});

test("a search goes on in the language of whoever signs in", async () => {
  // The language outlives a test. This sets it back even if an expectation fails.
  onTestFinished(() => setAppLanguage("en"));
  const allergy = label("Allergy Alert", utility, { id: ALLERGY_LABEL_ID, template: paperSized });
  const { answers: given } = open();
  given.labelBatches = [];
  // Finds the label by its name in the current language, so "alergia" has no result until Spanish
  // is set. Nothing is typed after that: the same text has to be searched again.
  given.labels = ({ filter }: Wanted) =>
    [allergy].filter(({ id }) => findOwnLabels(filter?.productName ?? "").includes(id));
  await button("Search").click();
  await userEvent.keyboard("alergia");
  await time.advance(500);
  await expect.element(page.getByText("No labels found")).toBeVisible();
  await setAppLanguage("es");
  await expect.element(button("Alerta de alergia")).toBeVisible();
});

test("labels that nobody touches go back to the first category, after a countdown", async () => {
  const { store } = open("/labels/hot");
  await expect.element(button("Soup 9")).toBeVisible();
  // At 279 seconds 21 remain, one more than are shown. The next second brings the countdown.
  await time.advance(279_000);
  await expect.element(page.getByText("Session timeout")).not.toBeInTheDocument();
  await time.advance(1000);
  await page.getByText("Tap anywhere to dismiss").click();
  await expect.element(page.getByText("Session timeout")).not.toBeInTheDocument();
  // The tap began a new count, so the full 300 seconds have to pass again.
  await time.advance(300_000);
  await expect.poll(() => store.history.location.pathname).toBe("/labels/frequently-printed-category");
  // Leaving the category must not count as activity, or the idle time of the app would start over.
  expect(getIdleSeconds(), "the sign-out comes no later").toBe(300);
  await time.advance(5000);
  await expect.element(page.getByText("Session timeout")).not.toBeInTheDocument();
});

test("a label that nobody goes on with is closed, and what people have begun elsewhere stays", async () => {
  const { store, signIn, signOut } = open("/labels/utility");
  store.dispatch(updateUtilityLabelSize("2x1"));
  signIn();
  await expect.element(button("Custom text...")).toBeVisible();
  // Is opened while the first person is signed in, and belongs to them: it has to be gone for the
  // second one and come back later.
  getScreenPortal().showPortal(CommentModal);
  const comment = page.getByRole("textbox", { name: "Comment" });
  await comment.fill("The freezer is loud");
  signOut();
  await time.advance(0);
  signIn(ben);
  await button("Custom text...").click();
  await button(/^Text/).click();
  await userEvent.keyboard("Staff only");
  // The second person leaves a label open. Going back to the first category closes it, unsaved
  // words included.
  await time.advance(300_000);
  await expect.poll(() => store.history.location.pathname).toBe("/labels/frequently-printed-category");
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  signIn();
  await expect.element(comment).toHaveValue("The freezer is loud");
  // The same once more with the comment open. The category changes, but the comment and its text
  // stay.
  store.history.push("/labels/hot");
  await time.advance(300_000);
  await expect.poll(() => store.history.location.pathname).toBe("/labels/frequently-printed-category");
  await expect.element(comment).toHaveValue("The freezer is loud");
});

test("on a phone the categories come first", async () => {
  await turnIntoPhone();
  // The path names no category, and a phone then shows the list of them. Going back from a
  // category returns to this path.
  const { store } = open("/labels");
  await button("Hot").click();
  await expect.element(button("Soup 9")).toBeVisible();
  await button("Go back").click();
  expect(store.history.location.pathname).toBe("/labels");
});

test("everything can be seen and hit", async () => {
  const { place } = open();
  // Waits for the tiles, as an empty screen would have no flaws to find.
  await expect.element(button("Salad")).toBeVisible();
  expect(await findFlaws(place)).toEqual([]);
});
