/*
 * Tests the viewers and the film player in a real browser, with small files that are made here and
 * written to the app's storage first. Most tests render into one shared place, act through roles
 * and labels as people do, and poll until the page has caught up. Where time, links or saving
 * matter, spies stand in for the clock and the platform, and they are taken away before the next
 * test.
 */
import { flushSync } from "react-dom";
import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { PromisePortal, Text } from "../../components";
import { ZoomView } from "../../components/image/ZoomView";
import { getIdleSeconds, noteActivity } from "../../core/application/activity";
import { clock } from "../../platform/clock";
import { files } from "../../platform/files";
import { links } from "../../platform/links";
import { ActivityArea } from "../../shell/frame/ActivityArea";
import { emptyPlace } from "../../testing/place";
import { recordFilm } from "./testFilm";
import { VideoController } from "./video/VideoController";
import { Viewer } from "./Viewer";

/**
 * One page of 200 by 100 points with a line of text, and a link over the whole page. It has no
 * table of offsets, so tests can replace parts of it, but the text's stream must stay 45 bytes
 * long.
 */
const MANUAL = `%PDF-1.4
1 0 obj << /Type /Catalog /Pages 2 0 R >> endobj
2 0 obj << /Type /Pages /Count 1 /Kids [3 0 R] >> endobj
3 0 obj << /Type /Page /Parent 2 0 R /MediaBox [0 0 200 100] /Contents 4 0 R /Annots [6 0 R]
  /Resources << /Font << /F 5 0 R >> >> >> endobj
4 0 obj << /Length 45 >> stream
BT /F 18 Tf 10 50 Td (Close the drain) Tj ET 
endstream endobj
5 0 obj << /Type /Font /Subtype /Type1 /BaseFont /Helvetica >> endobj
6 0 obj << /Type /Annot /Subtype /Link /Rect [0 0 200 100]
  /A << /S /URI /URI (https://dishwashers.example/) >> >> endobj
trailer << /Root 1 0 R >>`;

/**
 * Shared by the tests: each render takes the place of the one before.
 */
const root = emptyPlace({ fillsPage: true });
const show = (fileExtension: string, uri: string) =>
  root.render(
    <PromisePortal.Provider>
      <Viewer explains fileInfo={{ name: "Dishwasher", fileExtension }} uri={uri} />
    </PromisePortal.Provider>,
  );
/**
 * Exact, since "Play" would otherwise find "Play video" as well.
 */
const button = (name: string) => page.getByRole("button", { name, exact: true });

beforeAll(async () => {
  await files.write("media/film.mp4", await recordFilm());
  await files.write("media/manual.pdf", MANUAL);
  await files.write("media/damaged", "This is neither a document nor a film.");
  await files.write("media/note.txt", "Rinse the filters.\nLeave the door open.");
});
// A clock that stands still or a false duration would otherwise last into the next test.
beforeEach(() => void vi.restoreAllMocks());

test("a document shows its pages, can be read to people, and its links lead out", async () => {
  // Also keeps the browser from really following the link.
  const open = vi.spyOn(links, "open").mockResolvedValue();
  show("pdf", "file://media/manual.pdf");
  const document = page.getByRole("document", { name: "Dishwasher" });
  await expect.element(document).toHaveTextContent("Close the drain");
  await document.getByRole("link").click();
  await expect.poll(() => open.mock.calls).toEqual([["https://dishwashers.example/"]]);
});

/** How much of the first page's width has letters on it. */
const getWrittenWidth = () => {
  const canvas = document.querySelector("canvas");
  // No canvas yet, or one that was emptied: 0 lets the polling go on.
  if (!canvas?.width) return 0;
  const { width, height } = canvas;
  const { data } = canvas.getContext("2d")?.getImageData(0, 0, width, height) ?? { data: [] };
  const columns = new Set<number>();
  // Each pixel has four bytes, and the first, red, is enough to tell black from white. The
  // remainder gives the column: in a width of 200, pixel 405 is in column 5.
  for (let at = 0; at < width * height; at += 1) if ((data[at * 4] ?? 255) < 128) columns.add(at % width);
  // On a white page the set is empty, and this gives -Infinity, which meets none of the
  // expectations.
  return (Math.max(...columns) - Math.min(...columns)) / width;
};

test("letters don't overlap where the machine's font is wider than that of the document", async () => {
  // Character 77 is "M". Its width of 250 thousandths makes 20 points at size 80, far less than an
  // M usually takes.
  const narrow = "/BaseFont /Helvetica /FirstChar 77 /LastChar 77 /Widths [250]";
  // The spaces after the text keep the stream at its stated length.
  const document = MANUAL.replace("/BaseFont /Helvetica", narrow).replace(
    "18 Tf 10 50 Td (Close the drain)",
    "80 Tf 10 20 Td (MMMM)           ",
  );
  await files.write("media/narrow.pdf", document);
  show("pdf", "file://media/narrow.pdf");
  // Four letters of 20 points on a page of 200.
  await expect.poll(getWrittenWidth).toBeCloseTo(0.4, 1);
});

/** A scanned manual: each page is a black picture of its own. */
const SCAN = (() => {
  // Objects 1 to 3 are taken, so the pages are 4, 6 and so on up to 26, and each one's picture has
  // the number after it.
  const pages = Array.from({ length: 12 }, (_, index) => 4 + 2 * index);
  // The picture is a single black pixel, which the shared content stream stretches over the whole
  // page.
  const objects = pages.map(
    (id) => `${id} 0 obj << /Type /Page /Parent 2 0 R /MediaBox [0 0 100 100] /Contents 3 0 R
  /Resources << /XObject << /I ${id + 1} 0 R >> >> >> endobj
${id + 1} 0 obj << /Type /XObject /Subtype /Image /Width 1 /Height 1 /ColorSpace /DeviceGray /BitsPerComponent 8
  /Length 1 >> stream
\0
endstream endobj`,
  );
  // `join` puts " 0 R " only between the numbers, so the last one gets its own.
  return `%PDF-1.4
1 0 obj << /Type /Catalog /Pages 2 0 R >> endobj
2 0 obj << /Type /Pages /Count ${pages.length} /Kids [${pages.join(" 0 R ")} 0 R] >> endobj
3 0 obj << /Length 28 >> stream
q 100 0 0 100 0 0 cm /I Do Q
endstream endobj
${objects.join("\n")}
trailer << /Root 1 0 R >>`;
})();

test("leafing through a scanned manual keeps no pictures of other pages, and draws them again on the way back", async () => {
  // The spy only counts: the pictures are still closed.
  const forget = vi.spyOn(ImageBitmap.prototype, "close");
  await files.write("media/scan.pdf", SCAN);
  show("pdf", "file://media/scan.pdf");
  await expect.poll(getWrittenWidth).toBeGreaterThan(0.9);
  // Kept as an element, because a search after scrolling could find another page's canvas.
  const first = document.querySelector("canvas")!;
  const sheets = page.getByRole("document", { name: "Dishwasher" }).element().children;
  // Forgets what was closed during the first drawing, so that only the scrolling counts.
  forget.mockClear();
  sheets[11]!.scrollIntoView();
  // A canvas with a width of 0 holds no pixels.
  await expect.poll(() => first.width).toBe(0);
  await expect.poll(() => forget.mock.calls.length).toBeGreaterThan(0);
  sheets[0]!.scrollIntoView();
  // `getWrittenWidth` measures the first canvas in the document, so the first page must have one
  // again before its result means anything.
  await expect.poll(() => sheets[0]!.querySelector("canvas")).not.toBeNull();
  await expect.poll(getWrittenWidth).toBeGreaterThan(0.9);
});

// The same damaged file each time: the extension alone decides which message appears, and capitals
// make a difference.
test.each([
  ["pdf", "We ran into an error displaying the pdf"],
  ["mp4", "This video cannot be played on this device."],
  ["png", "This picture could not be loaded."],
  ["PDF", "Something went wrong preventing the file from being displayed at this time."],
  ["docx", "This file type cannot be shown here. Save it to open it with another program."],
])("a %s that cannot be shown says so", async (fileExtension, text) => {
  show(fileExtension, "file://media/damaged");
  await expect.element(page.getByText(text)).toBeVisible();
});

test("a file that a browser cannot show can be saved", async () => {
  // The cast tells `spyOn` that the method exists, as it is optional in the type.
  const save = vi.spyOn(links as Required<{ saveFile: (...file: string[]) => void }>, "saveFile");
  save.mockReturnValue();
  show("docx", "file://media/damaged");
  await button("Save file").click();
  // The name is put together from the file's name and extension, since a blob's address has none.
  expect(save).toHaveBeenCalledWith(expect.stringMatching(/^blob:/), "Dishwasher.docx");
});

test("no script runs in a page that is only to be read", async () => {
  const html = `<p>Soup</p><script>document.querySelector("p").textContent = "Hit"</script>`;
  root.render(<Viewer disableHeader fileInfo={{ name: "Recipe", fileExtension: "html", html }} />);
  // The click is the check: had the script run, the text would be "Hit", and there would be no
  // "Soup" to click.
  await page.frameLocator(page.getByTitle("Recipe")).getByText("Soup").click();
});

test("a text shows as it was written", async () => {
  show("txt", "media/note.txt");
  // The search treats a line break as a space, so the two lines are found as one text.
  await expect.element(page.getByText("Rinse the filters. Leave the door open.")).toBeVisible();
});

/** Plays in a loop: the film lasts half a second, which is shorter than one step of a test on a busy machine. */
const showFilms = async (count = 1) => {
  root.render(Array.from({ length: count }, (_, at) => <VideoController key={at} uri="media/film.mp4" />));
  const getFilms = () => [...document.querySelectorAll("video")];
  await expect.poll(getFilms).toHaveLength(count);
  // Set on the elements themselves. A film in a loop doesn't end, so no overlay for its end gets
  // in the way.
  for (const film of getFilms()) film.loop = true;
};

test("a film plays, pauses for another one, and can be seen again", async () => {
  await showFilms(2);
  // Functions, so that each check asks the document anew.
  const [first, second] = [0, 1].map((at) => () => document.querySelectorAll("video").item(at));
  await button("Play video").nth(1).click();
  await expect.poll(() => second?.().paused).toBe(false);
  // Needs no number: the second film is playing, and only the first still has this button.
  await button("Play video").click();
  await expect.poll(() => [first?.().paused, second?.().paused]).toEqual([false, true]);

  // Without the loop, the film can stay at its end.
  Object.assign(first?.() ?? {}, { loop: false });
  page.getByRole("slider", { name: "SeekBar" }).first().element().focus();
  await userEvent.keyboard("{End}");
  await expect.element(button("Replay video").first()).toBeVisible();
  // Looping again, so that the replayed film doesn't end before the check below.
  Object.assign(first?.() ?? {}, { loop: true });
  await button("Replay video").first().click();
  // Anything below the duration shows that the film has left its end.
  await expect.poll(() => first?.().currentTime).toBeLessThan(first?.().duration ?? 0);
});

test("a film goes on after a pause, also where a browser takes its first moment for all of it", async () => {
  // The film claims to last 0.01 seconds, although it goes on for longer.
  vi.spyOn(HTMLMediaElement.prototype, "duration", "get").mockReturnValue(0.01);
  await showFilms();
  await button("Play video").click();
  const film = document.querySelector("video");
  // Past the claimed end, `VideoController` would cut the progress to 1 if it kept that duration,
  // and a paused film at 1 offers a replay.
  await expect.poll(() => film?.currentTime).toBeGreaterThan(0.01);
  // Pauses the element and not the player's button, so the state has to follow the film.
  film?.pause();
  await expect.element(button("Play")).toBeVisible();
  await expect.element(button("Replay video")).not.toBeInTheDocument();
});

test("whoever watches a film stays signed in", async () => {
  await showFilms();
  await button("Play video").click();
  const later = clock.now() + 3600_000;
  // The clock now stands still an hour later, so only a newly noted presence can bring the idle
  // time down to 0.
  vi.spyOn(clock, "now").mockReturnValue(later);
  expect(getIdleSeconds()).toBeGreaterThan(3000);
  await expect.poll(getIdleSeconds).toBe(0);
});

test("whoever touches or scrolls a long text stays signed in", async () => {
  // The tall paragraph gives the wheel something to scroll.
  const html = `<p>Soup</p><p style="height: 5000px"></p>`;
  root.render(
    <ActivityArea>
      <Viewer disableHeader fileInfo={{ name: "Recipe", fileExtension: "html", html }} />
    </ActivityArea>,
  );
  const text = page.frameLocator(page.getByTitle("Recipe")).getByText("Soup");
  // Sets the starting point, so that the first round finds an hour exactly.
  noteActivity();
  for (const touch of [() => text.click(), () => text.wheel({ direction: "down" })]) {
    // The second round reads the clock that the first one stopped, and so goes one more hour
    // ahead.
    vi.spyOn(clock, "now").mockReturnValue(clock.now() + 3600_000);
    expect(getIdleSeconds()).toBe(3600);
    await touch();
    await expect.poll(getIdleSeconds).toBe(0);
  }
});

test("a film goes to its new place when the system takes away what looks for it", async () => {
  await showFilms();
  await button("Play video").click();
  const film = document.querySelector("video");
  await expect.poll(() => film?.currentTime).toBeGreaterThan(0);
  // Paused, since the controls disappear after some seconds while it plays.
  film?.pause();
  const bar = page.getByRole("slider", { name: "SeekBar" });
  await expect.element(button("Play")).toBeVisible();
  const { left, top, width } = bar.element().getBoundingClientRect();
  const place = { clientX: left + width * 0.7, clientY: top + 10 };
  // Presses at 70% of the bar and doesn't let go, so the seeking stays open.
  bar.element().dispatchEvent(new MouseEvent("mousedown", { ...place, buttons: 1, bubbles: true }));
  const held = () => Number(bar.element().getAttribute("aria-valuenow")) / 100;
  await expect.poll(held).toBeGreaterThan(0.6);
  // When the window loses focus, the touch is ended by the system and not by a release. `SeekBar`
  // then releases at its current progress.
  window.dispatchEvent(new Event("blur"));
  // To one decimal, so the film may be up to 0.05 of its length away.
  await expect.poll(() => film && film.currentTime / film.duration).toBeCloseTo(held(), 1);
});

test("keys pressed as soon as a picture is there enlarge and move it", () => {
  // Renders at once, so that the keys come before the browser has had time to report a layout.
  flushSync(() =>
    root.render(
      <ZoomView accessibilityLabel="Plan">
        <Text>Plan</Text>
      </ZoomView>,
    ),
  );
  const frame = page.getByRole("group", { name: "Plan" }).element();
  const press = (key: string) =>
    flushSync(() => void frame.dispatchEvent(new KeyboardEvent("keydown", { key, bubbles: true })));
  const shown = () => frame.firstElementChild?.getBoundingClientRect() ?? new DOMRect();
  const { width } = shown();
  press("+");
  expect(shown().width).toBeCloseTo(width * 1.5);
  // It grows from its middle: a width of 400 becomes 600, and 100 of that goes to the left.
  expect(shown().left).toBeCloseTo(-width / 4);
  press("ArrowRight");
  // The key for right shows what lies further right, so the picture itself moves 80 to the left.
  expect(shown().left).toBeCloseTo(-width / 4 - 80);
});

test("a picture that was made larger still fills a device that is turned", async () => {
  await page.viewport(1200, 800);
  root.render(
    <ZoomView accessibilityLabel="Plan">
      <Text>Plan</Text>
    </ZoomView>,
  );
  const frame = page.getByRole("group", { name: "Plan" });
  await expect.element(frame).toBeVisible();
  frame.element().focus();
  // The key repeats 20 times. At 80 each that is 1600, far more than the 300 that stick out on the
  // right at a width of 1200, so the picture stops at its edge.
  await userEvent.keyboard("{+}{ArrowRight>20/}");
  const gap = () => {
    const picture = frame.element().firstElementChild?.getBoundingClientRect();
    // Above 0 there is an empty strip at the right, and below 0 a part of the picture is still
    // hidden there.
    return Math.round(frame.element().getBoundingClientRect().right - (picture?.right ?? 0));
  };
  await expect.poll(gap).toBe(0);
  await page.viewport(400, 800);
  // At 400, only 100 stick out on each side, so the old shift of 300 has to shrink. The frame's
  // width is checked too, since the gap was already 0 before the turn.
  await expect.poll(() => [frame.element().clientWidth, gap()]).toEqual([400, 0]);
});
