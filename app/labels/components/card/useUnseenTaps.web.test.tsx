/*
 * Runs the whole labels screen in a browser and checks which taps print while a search moves tiles
 * about. Printing is replaced by functions that note the names of labels, and the screen gets its
 * data from `answers`. The time of the page follows the touches of the test, so the 250
 * milliseconds of `useUnseenTaps` don't depend on the speed of the machine. Each search waits
 * until its tiles are painted before the next finger comes down.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { page } from "vitest/browser";
import { setFeatureToggle } from "../../../state/featureToggles";
import { driveClock } from "../../../testing/clock";
import { newFinger, stayFor } from "../../../testing/fingers";
import { drawScreen } from "../../../testing/screen";
import { createLabelPrinting } from "../../printing/labelPrinting";
import Labels from "../../screens/Labels";

// Vitest moves this above the imports, so the screen gets the mock too. The test itself sets what
// it returns.
vi.mock("../../printing/labelPrinting", () => ({ createLabelPrinting: vi.fn() }));

const clock = driveClock();

const fish = { id: "fish", name: "Fish", color: "1E6FD9" };
const names = ["Halibut", "Halibut, portioned", "Hash", "Salmon"];
const labels = names.map((name) => ({
  id: name,
  name,
  category: fish,
  template: { id: "t", width: 2, height: 1 },
}));
const answers = {
  labelCategories: [fish],
  printers: [{ id: "P1" }],
  labelBatches: [],
  // Filters as the search does: "ha" finds three names, "hal" two and "halibut," one. Only the
  // names are put in lower case here, so the test has to search in lower case. Without a filter
  // all four are found.
  labels: ({ filter }: { readonly filter?: { readonly productName?: string } }) =>
    labels.filter(({ name }) => name.toLowerCase().includes(filter?.productName ?? "")),
};

/** From now on the page's time passes with the fingers of the test, however busy the machine is. */
const timeByFingers = () => {
  // Stands still between touches and moves on when a finger lifts. A tile painted after that takes
  // the time of this lift as its own.
  let time = 0;
  const note = (event: Event) => void (time = event.timeStamp);
  // Capturing on the window notes the time before the handlers of the tiles run.
  addEventListener("touchend", note, { capture: true });
  const now = vi.spyOn(performance, "now").mockImplementation(() => time);
  // Gives back the real time, so that the second run of the test doesn't start with the time of
  // the first.
  onTestFinished(() => {
    removeEventListener("touchend", note, { capture: true });
    now.mockRestore();
  });
};

const finger = newFinger();
const button = (name: string) => page.getByRole("button", { name, exact: true });
const tap = async (name: string) => {
  // Read at each tap, since a search may have moved the tile.
  const { x, y } = button(name).element().getBoundingClientRect();
  await finger.touch(x + 20, y + 20);
  // It comes down too early even where it lifts long after the pause.
  stayFor(250);
  await finger.lift();
};
/** As a screen reader does it: no finger comes down before the click. */
const pressAtOnce = (name: string) => {
  const click = new MouseEvent("click", { bubbles: true });
  // A new event carries the real time of the machine, which can't be compared with the replaced
  // `performance.now`.
  Object.defineProperty(click, "timeStamp", { value: performance.now() });
  button(name).element().dispatchEvent(click);
};

test.each([true, false])(
  "for a moment after a search has moved labels, a tap prints only one that has stayed (with sections: %s)",
  async (hasSections) => {
    await page.viewport(1280, 800);
    const printed: string[] = [];
    vi.mocked(createLabelPrinting).mockReturnValue({
      authenticateLabelAction: async () => {},
      fetchLabelDetails: async (found: unknown) => found as never,
      // `push` gives the new length, so this notes the name and resolves to true.
      printLabels: async ({ labels: [label] }) => printed.push(`${label?.name}`) > 0,
    });
    const { store } = drawScreen(<Labels />, { path: "/labels/fish", answers });
    store.dispatch(setFeatureToggle("MOBILE_LABELS_DISABLE_SEARCH_SECTIONS", !hasSections));
    const untilPainted = async (...tiles: readonly string[]) => {
      await expect.poll(() => names.filter((name) => button(name).query())).toEqual(tiles);
      // A tile notes when it was painted in the second of two nested frames, so the test lets two
      // frames pass as well.
      for (let frame = 0; frame < 2; frame += 1) await new Promise(requestAnimationFrame);
    };
    const search = async (text: string, ...found: readonly string[]) => {
      await page.getByRole("searchbox").fill(text);
      await clock.advance(500);
      await untilPainted(...found);
    };
    timeByFingers();
    await untilPainted(...names);
    // No search is on yet, so this prints without any pause.
    await tap("Hash");
    await tap("Search");

    await search("ha", "Halibut", "Halibut, portioned", "Hash");
    await tap("Halibut");
    // Takes the time at which the last finger lifted, 250 milliseconds after it came down. As 250
    // is not less than 250, this press counts, though the tap before it came too early.
    pressAtOnce("Halibut");
    await search("hal", "Halibut", "Halibut, portioned");
    await tap("Halibut, portioned");
    await search("halibut,", "Halibut, portioned");
    // The search has moved this label to the first place, so this tap prints nothing. The one
    // after the pause does, which makes the second entry for it in the list.
    await tap("Halibut, portioned");
    stayFor(250);
    await tap("Halibut, portioned");
    await expect.poll(() => printed).toEqual(["Hash", "Halibut", "Halibut, portioned", "Halibut, portioned"]);
  },
);
