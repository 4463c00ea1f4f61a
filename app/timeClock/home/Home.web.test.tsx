/*
 * Draws the home screen and its popups in a real browser and uses them as people at a shared
 * device do: sorting, searching, tapping rows, changing pictures and switching pages. Most tests
 * call `open`, which puts a fresh screen into the shared `screen` variable, and then change its
 * store or its answers to see what the page makes of that. The last three draw the announcements,
 * the popup sequence and the popup for too long a shift on their own, with mocks in place of the
 * callbacks. Since the page follows changes with a delay, expectations are mostly polled.
 */
import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { Text } from "../../components";
import { nowInSeconds } from "../../core/time";
import { setTranslationTable } from "../../core/translator";
import { cameraAccess } from "../../platform/camera";
import { clock } from "../../platform/clock";
import { HOME_ROOT } from "../../router/paths";
import { deviceAuthResponse, DeviceMode } from "../../state/auth/deviceAuth";
import { setFeatureToggle } from "../../state/featureToggles";
import { updatePreferenceIn } from "../../state/settings/deviceSettings";
import { failing } from "../../testing/answers";
import { MORNING, stopClock } from "../../testing/clock";
import { deferred } from "../../testing/deferred";
import { findFlaws } from "../../testing/findFlaws";
import { ana, ben } from "../../testing/people";
import { drawScreen, type TestScreen } from "../../testing/screen";
import { setAssignedItems } from "../state/dashboardStats";
import { Announcements } from "./Announcements";
import Home from "./Home";
import { OverMaxShiftModal } from "./OverMaxShiftModal";
import { usePopups } from "./usePopups";

const MINUTE = 60;
/**
 * In unix seconds, like the times of all punches here.
 */
const clockIn = 1_700_000_000;
const picture = { id: "picture", fileURI: "/icon.svg" };
/**
 * One person for each state: Ben is clocked in, Ana is out as she has no punch, and Cleo is on a
 * break because hers has no end. They are deliberately not in order of name, which the first test
 * relies on to see any sorting.
 */
const people = [
  {
    ...ben,
    pin: "4321",
    latestClockPunch: { id: "1", clockInTimestamp: clockIn, shiftActivities: [] },
  },
  { ...ana, pin: "1234", profilePic: picture, latestClockPunch: null },
  {
    id: "cleo",
    firstName: "Cleo",
    lastName: "Marsh",
    latestClockPunch: {
      id: "2",
      clockInTimestamp: clockIn,
      shiftActivities: [{ id: "b", startTimestamp: clockIn + 60, endTimestamp: null }],
    },
  },
];

let screen: TestScreen;
/**
 * Whatever is given replaces the default answer of the same name, so `open({ people: [] })` would
 * draw an empty team.
 */
const open = (answers: object = {}) => {
  screen = drawScreen(<Home />, { path: HOME_ROOT, answers: { people, settings: {}, ...answers } });
};
const button = (name: string | RegExp) => page.getByRole("button", { name, exact: true });
const heading = (name: string) => page.getByRole("heading", { name, exact: true });
/**
 * The labels of the rows in the order of the page. It takes a snapshot, so it is passed to `poll`
 * instead of being called once.
 */
const rows = () =>
  page
    .getByRole("button", { name: /, (clocked|on a break)/ })
    .elements()
    .map(({ ariaLabel }) => ariaLabel);
/**
 * Tells whether the cell beside the name has wrapped: its top is then at or below the bottom of
 * the name's cell. Side by side, the two overlap in height.
 */
const hasOwnLine = (name: string) => {
  const cell = page.getByText(name, { exact: true }).element().parentElement!;
  const next = cell.nextElementSibling!.getBoundingClientRect();
  return next.top >= cell.getBoundingClientRect().bottom;
};
const setTimeClock = (isOn: boolean) =>
  screen.store.dispatch(updatePreferenceIn(["advanced", "timeclockOn"], isOn));

// Several tests make the window smaller, and that would carry over to the next one.
beforeEach(() => page.viewport(1280, 800));

test("people are sorted by name, by who is at work and by what is due, and found by name", async () => {
  open();
  await expect
    .poll(rows)
    .toEqual(["Ana Ruiz, clocked out", "Ben Adler, clocked in", "Cleo Marsh, on a break"]);
  // The list starts sorted by name, so the first press on this header turns the order round.
  await button("Name").click();
  await expect.poll(() => rows()[0]).toBe("Cleo Marsh, on a break");
  await button("Status").click();
  await expect.poll(() => rows().at(-1)).toBe("Ana Ruiz, clocked out");
  await button("Status").click();
  await expect.poll(() => rows()[0]).toBe("Ana Ruiz, clocked out");

  // 45 seconds past the full minute.
  stopClock(MORNING + 45_000);
  // Read after the clock has stopped, so that the due times below are exact distances from what
  // the page takes for now.
  const now = nowInSeconds();
  // Ana's time is 124 and a half minutes away. From 45 seconds past a minute that ends 15 seconds
  // into the 125th minute after it, so the page says 2h 5m. Ben's time passed 30 seconds ago,
  // within the same minute: he is late already, but for 0m.
  screen.store.dispatch(
    setAssignedItems({
      [ana.id]: { id: "ana", assignedItems: 2, dueTime: now + 124 * MINUTE + 30 },
      [ben.id]: { id: "ben", assignedItems: 7, dueTime: now - 30 },
    }),
  );
  await expect.element(button(/^Ana/).getByText("2h 5m")).toBeVisible();
  await expect.element(button(/^Ben/).getByText("7")).toBeVisible();
  // Not everybody sees that one is green and the other red.
  await expect.element(button(/^Ben/).getByRole("img", { name: "Late" })).toBeVisible();
  await expect.element(button(/^Ana/).getByRole("img", { name: "Late" })).not.toBeInTheDocument();
  await button("Status").click();
  await button("Due").click();
  await expect.poll(() => rows()[0]).toBe("Ben Adler, clocked in, assigned items: 7, late for 0m");
  expect(await findFlaws(screen.place)).toEqual([]);

  await button("Search").click();
  // Nothing is clicked before typing, so the search field must take the focus when it opens. The
  // text also shows that the last name may come first, with a comma.
  await userEvent.keyboard("marsh, c");
  await expect.poll(rows).toEqual(["Cleo Marsh, on a break"]);
  // Goes on in the same field, which now holds "marsh, cx" and fits nobody.
  await userEvent.keyboard("x");
  await expect.element(heading("No People Added")).toBeVisible();
  // The next person finds everybody.
  screen.signIn();
  screen.signOut();
  await expect.poll(rows).toHaveLength(3);
});

test("rows that stay on screen follow the language of whoever signs in", async () => {
  open();
  // The row has to be drawn in the first language before the table changes, or the test would only
  // show that new rows are translated.
  await expect.element(button(/^Ana/).getByText("OUT")).toBeVisible();
  // The table is shared by all tests in this page. Registered before the change, the reset also
  // happens if an expectation fails.
  onTestFinished(() => setTranslationTable("en", {}));
  setTranslationTable("es", { OUT: "FUERA" });
  await expect.element(button(/^Ana/).getByText("FUERA")).toBeVisible();
});

test("a phone has room for all that a row and its header say, in any language", async () => {
  await page.viewport(360, 800);
  open();
  await expect.element(button(/^Ana/)).toBeVisible();
  // Nearly a whole day, 23h 59m, makes the text about as wide as hours and minutes get. The
  // pattern below accepts 23h 50m to 23h 59m, as the clock runs on here.
  const dueTime = nowInSeconds() + 1439 * MINUTE;
  screen.store.dispatch(setAssignedItems({ [ana.id]: { id: "ana", assignedItems: 12, dueTime } }));
  onTestFinished(() => setTranslationTable("en", {}));
  setTranslationTable("es", { IN: "DENTRO", Items: "Tareas" });
  await button("Tareas").click();
  // Widths measured before the fonts have loaded would be those of a fallback font.
  await document.fonts.ready;
  for (const text of ["Tareas", /^23h 5\dm$/, "DENTRO"]) {
    await expect.element(page.getByText(text, { exact: true })).toBeVisible();
    // Text that is cut off is still visible to the check above, but its content is then wider than
    // its box.
    const { scrollWidth, clientWidth } = page.getByText(text, { exact: true }).element();
    expect(scrollWidth, String(text)).toBeLessThanOrEqual(clientWidth);
  }
});

test("names have a line of their own while an enlarged page has no room for them beside the rest", async () => {
  open();
  // The third size is the second one turned on its side, which has room again. In height it is the
  // smallest, so it is the width that decides.
  for (const [width, height, hasOwn] of [
    [360, 800, false],
    [275, 560, true],
    [560, 275, false],
    [288, 600, true],
  ] as const) {
    await page.viewport(width, height);
    await expect.poll(() => hasOwnLine("Ana Ruiz"), { message: `${width} wide` }).toBe(hasOwn);
  }
  // The rest needs less room then.
  setTimeClock(false);
  // The window is still 288 wide from the last round, where the name needed its own line a moment
  // ago.
  await expect.poll(() => hasOwnLine("Ana Ruiz")).toBe(false);
});

test("a tap is a login where there is no time clock, and nothing on somebody's own device", async () => {
  open();
  setTimeClock(false);
  await expect.element(heading("Home")).toBeVisible();
  await expect.element(button("Status")).not.toBeInTheDocument();
  // Without the time clock the label is the bare name. The match is exact, so "Ben Adler, clocked
  // in" would not be found here.
  await button("Ben Adler").click();
  await expect.element(heading("Ben Adler")).toBeVisible();
  await button("Cancel").click();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();

  // On a personal device the name is still shown but is no button any more, while the photo can
  // still be opened.
  screen.store.dispatch(deviceAuthResponse({ deviceMode: DeviceMode.Personal }));
  await expect.element(button("Ben Adler")).not.toBeInTheDocument();
  await expect.element(page.getByText("Ben Adler")).toBeVisible();
  await button("Photo of Ana Ruiz").click();
  await expect.element(page.getByRole("dialog", { name: "Ana Ruiz's Photo" })).toBeVisible();
});

test("whoever may change a picture takes another one, or hears how to allow the camera", async () => {
  open();
  await button("Photo of Ana Ruiz").click();
  await expect.element(heading("Ana Ruiz's Photo")).toBeVisible();
  await expect.element(button("Retake")).not.toBeInTheDocument();
  screen.signIn(ana);
  await expect.element(button("Retake")).toBeVisible();
  // The size of a phone on its side.
  await page.viewport(844, 390);
  // The initials have no size of interest themselves; their parent is the box of the photo, which
  // must stay large and wholly in view although the window is only 390 high.
  const photo = page.getByRole("dialog").getByText("AR", { exact: true }).element().parentElement!;
  expect(photo.offsetHeight).toBeGreaterThan(150);
  await expect.element(page.elementLocator(photo)).toBeInViewport({ ratio: 1 });
  // The camera isn't allowed yet, so the press on the button leads to a request, and "blocked" as
  // its answer leads to the explanation.
  vi.spyOn(cameraAccess, "check").mockResolvedValue("denied");
  const request = vi.spyOn(cameraAccess, "request").mockResolvedValue("blocked");
  await button("Retake").click();
  await expect.element(page.getByRole("dialog", { name: "Turn on Camera" })).toBeVisible();
  await userEvent.keyboard("{Escape}");
  await expect.element(page.getByText("Turn on Camera")).not.toBeInTheDocument();
  // Nothing opens for whoever has left before the question is answered.
  const answer = deferred<"granted">();
  // Stays open until `resolve` below, so the dialog can be closed between the question and its
  // answer.
  request.mockReturnValue(answer.promise);
  await button("Retake").click();
  await button("Done").click();
  answer.resolve("granted");
  // This button can only be pressed if the late answer has opened nothing on top of it. The same
  // promise then answers the next request at once, and this time the camera opens.
  await button("Photo of Ana Ruiz").click();
  await button("Retake").click();
  await expect.element(button("Take a photo")).toBeVisible();
});

test("people who could not be read are no empty team", async () => {
  open({ people: failing("disk error") });
  await expect.element(heading("Something went wrong")).toBeVisible();
  // The retry asks again and gets this answer instead of the failure.
  screen.answers.people = people;
  await button("Retry").click();
  await expect.poll(rows).toHaveLength(3);
});

test("beside the people are the company's links, the work orders and one's own timecard", async () => {
  // The link is there from the start, so that its absence at first is due to the feature toggle
  // alone.
  open({
    externalLinks: [{ id: "shop", name: "Shop", uri: "https://shop.example", iconName: "cart-outline" }],
  });
  await expect.poll(rows).toHaveLength(3);
  for (const name of ["MY TIMECARD", "Work orders", "Shop"])
    await expect.element(button(name)).not.toBeInTheDocument();
  for (const toggle of ["EXTERNAL_LINKS", "WORK_ORDERS"])
    screen.store.dispatch(setFeatureToggle(toggle, true));
  await expect.element(button("Shop")).toBeVisible();
  await button("Work orders").click();
  await expect.element(heading("Log in to see the open work orders of all locations.")).toBeVisible();
  await button("Timeclock").click();
  screen.signIn();
  await button("MY TIMECARD").click();
  await expect.element(page.getByRole("dialog", { name: "My timecard" })).toBeVisible();
});

test("letters lead through a long list", async () => {
  // 25 people from Ada to Yda, one for each letter but Z.
  const names = Array.from("ABCDEFGHIJKLMNOPQRSTUVWXY", (letter) => `${letter}da`);
  open({ people: names.map((firstName) => ({ id: firstName, firstName, lastName: "Stone" })) });
  // W stands in for its neighbours that had no room: pressing it also brings Xda into view.
  await button("W").click();
  // Not all letters have room.
  await expect.element(button("X")).not.toBeInTheDocument();
  await expect.element(button("Xda Stone, clocked out")).toBeInViewport();
  // The three widths from here on show the order in which things give way: at 390 names and
  // letters fit, at 312 the names move to their own line, and at 260 the letters go too.
  await page.viewport(390, 844);
  expect(await findFlaws(screen.place)).toEqual([]);
  await expect.poll(() => hasOwnLine("Ada Stone")).toBe(false);
  // The letters take room from the names, and go where the rest needs it.
  await page.viewport(312, 675);
  await expect.poll(() => hasOwnLine("Ada Stone")).toBe(true);
  await expect.element(button("A")).toBeVisible();
  await page.viewport(260, 563);
  await expect.element(button("A")).not.toBeInTheDocument();
  await expect.poll(() => hasOwnLine("Ada Stone")).toBe(true);
});

test("a clock-in waits for what is new, and doesn't happen when somebody leaves that", async () => {
  // Both drawings below share these mocks, so their calls add up over the whole test.
  const [clockedIn, close] = [vi.fn(), vi.fn()];
  const draw = (announcements: readonly object[]) =>
    drawScreen(
      <Announcements
        person={{ ...ana, latestClockPunch: null }}
        hasLeft={false}
        askedAt={clock.now()}
        clockInCallback={clockedIn}
        close={close}
      />,
      {
        answers: { announcements },
      },
    );
  // This `close` belongs to the drawn screen and takes it away; the mock of the same name is the
  // popup's.
  const { close: leave } = draw([]);
  await vi.waitFor(() => expect(clockedIn).toHaveBeenCalledOnce());
  leave();
  draw([{ id: "news", title: "Sesame", questions: [] }]);
  await expect.element(heading("Sesame")).toBeVisible();
  // Escape doesn't leave at once but asks first, since leaving costs the clock-in.
  await userEvent.keyboard("{Escape}");
  await expect.element(page.getByText('This action will cancel your "clock in".')).toBeVisible();
  await button("Yes, exit announcements").click();
  expect(close).toHaveBeenCalled();
  // The one call is from the first drawing, where there was nothing to read. Leaving the second
  // has added none.
  expect(clockedIn).toHaveBeenCalledOnce();
});

test("a punch that still needs an answer waits until the next person is done", async () => {
  // Set again at each render, so the test reads the current sequence and not the one of the first
  // render.
  let popups!: ReturnType<typeof usePopups>;
  const Sequence = () => {
    popups = usePopups();
    const { sequence } = popups;
    return <Text>{sequence ? `${sequence.personId} ${sequence.popup.kind}` : "nobody"}</Text>;
  };
  drawScreen(<Sequence />);
  const shows = (text: string) => expect.element(page.getByText(text, { exact: true })).toBeVisible();
  // Returns the actions of the person's own sequence. They are kept and used later, when somebody
  // else's popup is open, as happens when a slow answer arrives.
  const begin = async (personId: string) => {
    popups.open("timeClock", personId);
    await shows(`${personId} timeClock`);
    return popups.sequence!.actions;
  };
  await shows("nobody");
  const first = await begin("ana");
  first.close();
  await shows("nobody");
  const second = await begin("ben");
  // Ana's sequence is closed and Ben's is open, so her question has to wait, and it keeps waiting
  // when Cleo follows Ben.
  first.displayOverMaxShiftModal(async () => {}, clockIn, null);
  const third = await begin("cleo");
  // A mere confirmation for Ben, whose turn is over. Unlike Ana's question it isn't kept: after
  // Cleo comes Ana, and after Ana nobody.
  second.displaySuccessModal({ type: "CLOCK_IN", clockTimestamp: clockIn });
  third.close();
  await shows("ana overMaxShift");
  first.displaySuccessModal({ type: "CLOCK_OUT", clockTimestamp: clockIn });
  await shows("ana success");
  first.close();
  await shows("nobody");
});

test("after too long a shift somebody confirms the clock-out, or stays clocked in", async () => {
  const [clockOut, close] = [vi.fn(async () => {}), vi.fn()];
  // The popup needs more props than this test uses; the cast leaves them out.
  const given = { close } as unknown as Parameters<typeof OverMaxShiftModal>[0];
  // Ben's punch has no breaks, so the 15 hours from clock-in to clock-out all count, against the 8
  // hours allowed.
  drawScreen(
    <OverMaxShiftModal
      {...given}
      person={people[0] as never}
      settings={{ maxShiftSeconds: 8 * 3600 }}
      clockOutCallback={clockOut}
      clockOutTimestamp={clockIn + 15 * 3600}
      photo={null}
    />,
  );
  await expect
    .element(page.getByText("Ben Adler has worked 15 hr. The longest shift here is 8 hr."))
    .toBeVisible();
  await expect.element(button("Forgot to clock out")).not.toBeInTheDocument();
  await button("Clock out").click();
  expect(clockOut).toHaveBeenCalledOnce();
  // The cancel counts only once the clock-out is stored or has failed.
  await expect.element(button("Clock out")).not.toHaveAttribute("aria-busy", "true");
  await button("Cancel").click();
  // Confirming has not closed the popup itself, so the only call comes from the cancel.
  expect(close).toHaveBeenCalledOnce();
  await expect.element(page.getByText("Ben Adler is still clocked in.")).toBeVisible();
});
