/*
 * Checks, in a browser, how the home screen lets somebody enter a clock-in, clock-out or break
 * that they forgot. A test draws the screen for Ana with prepared answers, opens the form with her
 * PIN or as a signed-in manager, enters a time and a reason, and compares the recorded writes with
 * timestamps counted back from a driven clock at half past nine. The answers object stays shared
 * with the screen, so a test can change it midway to play another device. Much of the table data
 * exists to show which day and which half of the day a few typed digits should mean.
 */
import { beforeEach, expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { noteActivity } from "../../core/application/activity";
import { keyValue } from "../../platform/keyValue";
import { updatePreferenceIn, updatePreferences } from "../../state/settings/deviceSettings";
import { failing, type Fields } from "../../testing/answers";
import { driveClock, MORNING } from "../../testing/clock";
import { findFlaws } from "../../testing/findFlaws";
import { ana, asManager, ben } from "../../testing/people";
import { drawScreen } from "../../testing/screen";
import Home from "../home/Home";

/**
 * Set up once for the whole module. Tests move time on with it in milliseconds, while NOW and the
 * punches count in seconds, hence the factor of 1000 in the calls that wait two minutes.
 */
const time = driveClock();
/** Half past nine. */
const NOW = MORNING / 1000;
const HOUR = 3600;
const MINUTE = 60;

const boss = asManager(ben);
/**
 * A punch is still open unless the caller says otherwise: the extra fields are spread last, so a
 * clockOutTimestamp given there replaces the null. The fixed id is the one the expected clockOut
 * writes carry.
 */
const punch = (clockInTimestamp: number, more: Fields = {}) => ({
  id: "latest",
  clockInTimestamp,
  clockOutTimestamp: null,
  shiftActivities: [],
  ...more,
});
/**
 * Without a second argument the break is still running, as its end stays null.
 */
const pause = (startTimestamp: number, endTimestamp: number | null = null) => ({
  id: "break",
  startTimestamp,
  endTimestamp,
});

/**
 * Exact names also compare upper and lower case. That matters here, because "Clock out" is the
 * button on the clock and "CLOCK OUT" the one that saves the form, and a loose match would find
 * both.
 */
const button = (name: string) => page.getByRole("button", { name, exact: true });
const text = (...what: Parameters<typeof page.getByText>) => page.getByText(...what);
/**
 * A locator is looked up anew at each use, so this one constant serves whichever form is open.
 * Only the start of the label is matched, which leaves the rest of its wording free.
 */
const reason = page.getByRole("textbox", { name: /^You must enter the reason/ });

/**
 * The longest shift is 14 hours. A punch from 19.5 hours ago is above that and brings up the
 * question about a long shift when the person clocks out the ordinary way.
 */
const settings = { allowUnpaidBreaks: true, shouldAllowManualPunches: true, maxShiftSeconds: 14 * HOUR };

/**
 * Draws the screen with Ana's latest punch, or with null for somebody who has none. The given
 * answers are spread last and replace a default as a whole, not field by field, so a test that
 * alters one setting has to spread the other settings in again. The person is answered both alone
 * and in the list, which is why tests that change her later set both before they call changeRows.
 */
const open = (latestClockPunch: Fields | null, answers: Fields = {}) => {
  const person = { ...ana, pin: "1234", language: "en", latestClockPunch };
  const screen = drawScreen(<Home />, {
    path: "/home",
    answers: {
      people: [person],
      person,
      settings,
      scheduleShifts: [],
      clockPunchesForShift: [],
      announcements: [],
      clockIn: { clockPunch: { id: "new" } },
      clockOut: { clockPunch: { id: "latest" } },
      createShiftActivity: { shiftActivity: { id: "new" } },
      updateShiftActivity: { shiftActivity: { id: "break" } },
      ...answers,
    },
  });
  screen.store.dispatch(updatePreferences({ advanced: { timeclockOn: true } }));
  // Reads the writes when it is called, so it also sees those made after the screen was drawn. The
  // mode and the mutation id are left out, since otherwise the tests that compare with toEqual
  // would have to know them.
  const written = () =>
    screen.writes.map(({ name, input: { mode: _mode, clientMutationId: _id, ...input } }) => [name, input]);
  return { ...screen, written };
};
/**
 * The way in for somebody who isn't signed in: name, PIN, then the button for what was forgotten.
 * It waits for the dialog before typing, as the keys go to whatever has the focus. The digits are
 * the PIN that open gives to Ana. With a manager signed in, tests click the name and the button
 * themselves and type no PIN.
 */
const enterForgotten = async (name: string) => {
  await text("Ana Ruiz").first().click();
  await expect.element(page.getByRole("dialog", { name: "Ana Ruiz" })).toBeVisible();
  await userEvent.keyboard("1234");
  await button(name).click();
};
/**
 * Digits that begin with a colon go into the minute box, others into the hour box, where typing on
 * fills the minutes too: "1010" becomes ten past ten. The text may also hold "am", "pm" or a key
 * such as {ArrowUp}, because it is passed to the keyboard as it is.
 */
const type = async (digits: string) => {
  await page.getByRole("textbox", { name: digits.startsWith(":") ? "Minute" : "Hour" }).click();
  await userEvent.keyboard(digits);
};

// Some tests shrink the viewport and open stores a preference, so both are put back before the
// next test starts.
beforeEach(async () => {
  await page.viewport(1280, 800);
  await keyValue.clear();
  noteActivity();
});

test.each([
  [1280, 800],
  [390, 844],
])("on %i x %i somebody enters in the morning that they went at 22:10", async (width, height) => {
  await page.viewport(width, height);
  // Clocked in since 14:00 of the day before.
  const { written, place } = open(punch(NOW - 19.5 * HOUR));
  await enterForgotten("Forgot to clock out");
  await expect.element(text("Last clock in: Yesterday at 2:00 PM")).toBeVisible();
  await expect.element(text("NOTE: This punch will be flagged for management approval.")).toBeVisible();
  // The whole body is searched rather than the drawn element alone, so that anything shown outside
  // that element is covered as well.
  expect(await findFlaws(place.ownerDocument.body)).toEqual([]);
  await button("Day: earlier").click();
  // No half of the day is given. Ten past ten in the morning of the day before would lie ahead of
  // the clock-in at 14:00, so 22:10 is the reading that is left, which is 11 hours and 20 minutes
  // before half past nine.
  await type("1010");
  await expect.element(button("CLOCK OUT")).toBeDisabled();
  await reason.fill("Helped at the door");
  await button("CLOCK OUT").click();
  await expect.element(button("DONE")).toBeVisible();
  expect(written()).toMatchObject([
    [
      "clockOut",
      {
        id: "latest",
        clockOutTimestamp: NOW - 11 * HOUR - 20 * MINUTE,
        manualOutNote: "Helped at the door",
        overMaxShift: false,
      },
    ],
  ]);
});

test.each(["Minute: later", "AM or PM: later", "Day: earlier"])(
  "whoever had no shift yesterday and types when they left isn't paid for the night, also after '%s'",
  async (step) => {
    // Clocked in at 7:00 the day before, with no shift to suggest an end. Typing "300" could mean
    // three in the afternoon or three at night, and the night would add twelve paid hours. The
    // expected 18.5 hours before now is 15:00, whichever button was pressed first.
    const { written } = open(punch(NOW - 26.5 * HOUR));
    await enterForgotten("Forgot to clock out");
    await reason.fill("Somebody was ill");
    // The reason alone isn't enough to save: with no shift to go by, somebody has to choose the
    // time first.
    await expect.element(button("CLOCK OUT")).toBeDisabled();
    await button(step).click();
    await type("300");
    await button("CLOCK OUT").click();
    await expect.element(button("DONE")).toBeVisible();
    expect(written()).toMatchObject([["clockOut", { clockOutTimestamp: NOW - 18.5 * HOUR }]]);
  },
);

/**
 * From 17:00 to 23:00 on the day before.
 */
const YESTERDAY_EVENING = [
  { id: "evening", startTimestamp: NOW - 16.5 * HOUR, endTimestamp: NOW - 10.5 * HOUR },
];

// Each row gives the button that opens the form, the one that saves it, the latest punch, the
// steps, the timestamp expected and, where needed, the shifts. With the evening shift, "500" and
// one day back means 17:00 (16.5 hours ago), but going forward again gives 5:00 today (4.5 hours
// ago), since 17:00 today is still to come. In the last row a break ran from 12:30 to 13:00, so
// "1100" has to be 23:00, as 11:00 would fall before it.
test.each([
  ["Forgot to clock in", "CLOCK IN", null, ["Day: earlier", "800"], { clockInTimestamp: NOW - 25.5 * HOUR }],
  ["Forgot to clock in", "CLOCK IN", null, ["859", "9", ":05"], { clockInTimestamp: NOW - 25 * MINUTE }],
  [
    "Forgot to clock in",
    "CLOCK IN",
    null,
    ["1100", "AM or PM: later", "1000"],
    { clockInTimestamp: NOW - 23.5 * HOUR },
  ],
  // Their shift of that day began at five in the evening.
  [
    "Forgot to clock in",
    "CLOCK IN",
    null,
    ["Hour: later", "Hour: earlier", "Day: earlier", "500"],
    { clockInTimestamp: NOW - 16.5 * HOUR },
    YESTERDAY_EVENING,
  ],
  [
    "Forgot to clock in",
    "CLOCK IN",
    null,
    ["500", "Day: earlier"],
    { clockInTimestamp: NOW - 16.5 * HOUR },
    YESTERDAY_EVENING,
  ],
  [
    "Forgot to clock in",
    "CLOCK IN",
    null,
    ["500", "Day: earlier", "Day: later"],
    { clockInTimestamp: NOW - 4.5 * HOUR },
    YESTERDAY_EVENING,
  ],
  // At eleven in the morning they had yet to take their break.
  [
    "Forgot to clock out",
    "CLOCK OUT",
    punch(NOW - 26.5 * HOUR, { shiftActivities: [pause(NOW - 21 * HOUR, NOW - 20.5 * HOUR)] }),
    ["Day: earlier", "1100"],
    { clockOutTimestamp: NOW - 10.5 * HOUR },
  ],
])("'%s' means the right half of the right day", async (forgotten, save, latest, steps, saved, shifts?) => {
  // Rows without shifts pass undefined, for which open falls back to its own default of no extra
  // answers.
  const { written } = open(latest, shifts && { scheduleShifts: shifts });
  await enterForgotten(forgotten);
  // A step that holds a digit is typed, any other is the name of a button to press. The steps run
  // one after another because the meaning of a time depends on what was set before it.
  for (const step of steps) await (/\d/.test(step) ? type(step) : button(step).click());
  await reason.fill("The tablet was empty");
  await button(save).click();
  await expect.element(button("DONE")).toBeVisible();
  expect(written()).toMatchObject([[expect.any(String), saved]]);
});

test("a time that makes no sense is refused, whoever enters it", async () => {
  // Clocked in at 7:30, with a break from 8:30 to 9:00.
  const { signIn, written } = open(
    punch(NOW - 2 * HOUR, { shiftActivities: [pause(NOW - HOUR, NOW - 30 * MINUTE)] }),
  );
  signIn(boss);
  await text("Ana Ruiz").first().click();
  await button("Forgot to start a break").click();
  await reason.fill("Nobody was at the door");
  await expect.element(text("Ended last break: Today at 9:00 AM")).toBeVisible();
  await expect.element(button("START BREAK")).toBeEnabled();
  // Exactly the minute in which the last break ended: the new one has to start after it, not with
  // it. Below, 9:31 is one minute ahead of the clock, 8:55 lies inside the old break, and 9:15 is
  // the first entry that fits.
  await type("900");
  await expect.element(text("Date and time must be after when your last break ended")).toBeVisible();
  await expect.element(button("START BREAK")).toBeDisabled();
  await type("931");
  await expect.element(text("Date and time can't be in the future")).toBeVisible();
  await expect.element(button("START BREAK")).toBeDisabled();
  await type("855");
  await expect.element(text("Date and time must be after when your last break ended")).toBeVisible();
  await type("915");
  await button("START BREAK").click();
  await expect.element(text("Break Start Time:")).toBeVisible();
  expect(written()).toEqual([
    [
      "createShiftActivity",
      {
        clockPunchId: "latest",
        type: "BREAK",
        startTimestamp: NOW - 15 * MINUTE,
        manualStartNote: "Nobody was at the door",
      },
    ],
  ]);
});

test("an admin may end a break at any time, others only after it began", async () => {
  const { signIn, written } = open(punch(NOW - 2 * HOUR, { shiftActivities: [pause(NOW - HOUR)] }));
  await enterForgotten("Forgot to end the break");
  // The break began at 8:30 too, so this end would give it no length. Ana is refused, while the
  // same entry can be saved as soon as the manager is signed in, without being typed again.
  await type("830");
  // A single space is accepted as a reason and reaches the write untrimmed.
  await reason.fill(" ");
  await expect.element(text("Date and time must be after when your current break started")).toBeVisible();
  await expect.element(button("END BREAK")).toBeDisabled();
  signIn(boss);
  await button("END BREAK").click();
  await expect.element(text("Break End Time:")).toBeVisible();
  expect(written()).toEqual([
    ["updateShiftActivity", { id: "break", endTimestamp: NOW - HOUR, manualEndNote: " " }],
  ]);
});

test("a break that was forgotten for hours isn't saved until somebody has chosen when it ended", async () => {
  // On a break since 5:30, four hours ago. Signing in a manager doesn't lift the need to choose a
  // time; only typing 6:00 does.
  const { signIn, written } = open(punch(NOW - 5 * HOUR, { shiftActivities: [pause(NOW - 4 * HOUR)] }));
  await enterForgotten("Forgot to end the break");
  await reason.fill("The kitchen was full");
  const label = 'Select the correct time for your missed "end break" time:';
  await expect.element(page.getByRole("alert")).toHaveTextContent(label);
  await expect.element(button("END BREAK")).toBeDisabled();
  signIn(boss);
  await expect.element(button("END BREAK")).toBeDisabled();
  await type("600");
  await button("END BREAK").click();
  await expect.element(text("Break End Time:")).toBeVisible();
  expect(written()).toMatchObject([["updateShiftActivity", { endTimestamp: NOW - 3.5 * HOUR }]]);
});

test("whoever is back when they enter a forgotten break also enters when it ended", async () => {
  const { answers, changeRows, written } = open(punch(NOW - 2 * HOUR));
  await enterForgotten("Forgot to start a break");
  await type("830");
  await reason.fill("Somebody called");
  await button("START BREAK").click();
  await expect.element(button("DONE")).toBeVisible();
  // The prepared answer to the write changes no data by itself, so the break that was just saved
  // is put into the answers by hand. After changeRows the screen knows of a running break that can
  // be ended.
  answers.person = {
    ...ana,
    latestClockPunch: punch(NOW - 2 * HOUR, { shiftActivities: [pause(NOW - HOUR)] }),
  };
  answers.people = [answers.person];
  await changeRows();
  // The first press leads from the confirmation to the form for the end of the break, and the
  // second one, after the time and the reason, saves it.
  await button("END BREAK").click();
  await type("900");
  await reason.fill("Somebody called");
  await button("END BREAK").click();
  await expect.element(text("Break End Time:")).toBeVisible();
  await expect.element(button("END BREAK")).not.toBeInTheDocument();
  expect(written()).toMatchObject([
    ["createShiftActivity", { startTimestamp: NOW - HOUR }],
    ["updateShiftActivity", { id: "break", endTimestamp: NOW - 30 * MINUTE }],
  ]);
});

/** Clocked in at two in the afternoon of the day before, and on a break since six, seen from half past nine. */
const wentInBreak = punch(NOW - 19.5 * HOUR, { shiftActivities: [pause(NOW - 15.5 * HOUR + 20)] });
/**
 * The shift runs from 14:00 to 22:00 on the day before.
 */
const untilTen = {
  scheduleShifts: [{ id: "s", startTimestamp: NOW - 19.5 * HOUR, endTimestamp: NOW - 11.5 * HOUR }],
};

test.each([
  [1280, 800],
  [360, 740],
])("on %i x %i whoever went home in yesterday's break ends both with it", async (width, height) => {
  await page.viewport(width, height);
  const { written, place } = open(wentInBreak, untilTen);
  await enterForgotten("Forgot to clock out");
  await expect.element(text("Started break: Yesterday at 6:00 PM")).toBeVisible();
  await expect.element(text("6:00 PM", { exact: true })).toBeInTheDocument();
  await reason.fill("I was on the wrong button");
  await expect.element(button("CLOCK OUT")).toBeEnabled();
  // One minute back is 5:59 PM, before the break began, and so it is refused.
  await button("Minute: earlier").click();
  await expect.element(text("Date and time must be after when your current break started")).toBeVisible();
  await expect.element(button("CLOCK OUT")).toBeDisabled();
  // With 7:31 PM there would be an hour and a half between the start of the break and leaving. The
  // form then asks about a return to work and takes the save button away, until the time is 6:00
  // PM again.
  await type("731");
  await expect.element(text(/^If you went back to work/)).toBeVisible();
  await expect.element(button("CLOCK OUT")).not.toBeInTheDocument();
  expect(await findFlaws(place.ownerDocument.body)).toEqual([]);
  await type("600");
  await button("CLOCK OUT").click();
  await expect.element(button("CLOCK IN")).toBeVisible();
  expect(written()).toMatchObject([
    [
      "clockOut",
      {
        id: "latest",
        shiftActivityId: "break",
        clockOutTimestamp: NOW - 15.5 * HOUR + 20,
        overMaxShift: false,
      },
    ],
  ]);
});

test("whoever worked on after yesterday's break enters its end first, and then when they left", async () => {
  const { answers, changeRows, written } = open(wentInBreak, untilTen);
  await enterForgotten("Forgot to clock out");
  await reason.fill("The kitchen was full");
  // A quarter past ten is after the start of the running break, so its end has to be entered
  // first. The reason is carried over to that form, but the time isn't, and END BREAK waits for a
  // new one.
  await type("1015");
  await button("Forgot to end the break").click();
  await expect.element(reason).toHaveValue("The kitchen was full");
  await expect.element(button("END BREAK")).toBeDisabled();
  await type("630");
  await button("END BREAK").click();
  await expect.element(text("Break End Time:")).toBeVisible();
  const back = NOW - 15 * HOUR;
  answers.person = {
    ...ana,
    latestClockPunch: { ...wentInBreak, shiftActivities: [pause(NOW - 15.5 * HOUR + 20, back)] },
  };
  answers.people = [answers.person];
  await changeRows();
  await button("Forgot to clock out").click();
  // With the break ended at 18:30, the form now suggests the planned end of the shift at 22:00,
  // which is 11.5 hours ago. The clock-out no longer names a break, as none is left to be ended
  // with it.
  await expect.element(text("10:00 PM", { exact: true })).toBeInTheDocument();
  await reason.fill("I had to run");
  await button("CLOCK OUT").click();
  await expect.element(button("CLOCK IN")).toBeVisible();
  expect(written()).toMatchObject([
    ["updateShiftActivity", { endTimestamp: back }],
    ["clockOut", { clockOutTimestamp: NOW - 11.5 * HOUR, shiftActivityId: undefined }],
  ]);
});

test("nobody goes on from the confirmation without a PIN once the admin who entered the break is signed out", async () => {
  const { signIn, signOut, written } = open(wentInBreak);
  signIn(boss);
  // No PIN is asked of the manager here, which is why the confirmation must not lead on to another
  // form once they are signed out.
  await text("Ana Ruiz").first().click();
  await button("Forgot to end the break").click();
  await reason.fill("She went back to work");
  await button("Day: earlier").click();
  await type("630");
  await button("END BREAK").click();
  await expect.element(button("Forgot to clock out")).toBeVisible();
  signOut();
  await time.advance(0);
  await button("Forgot to clock out").click();
  // The clock stands there again, and waits for a PIN.
  await expect.element(button("Forgot to clock out")).toBeDisabled();
  // The one write is the end of the break that the manager saved.
  expect(written()).toHaveLength(1);
});

interface Asked {
  readonly filter: { readonly startingBeforeTimestamp: number; readonly endingAfterTimestamp: number };
}
/**
 * Answers like a query for shifts that overlap a span of time, instead of returning the shift
 * whatever was asked. Both comparisons are strict, so a shift that only touches the edge of the
 * span is left out. One from 6:00 to 8:30 isn't found by asking about 9:30 alone, which shows
 * whether the screen asks about the time that was entered.
 */
const shiftFrom = (startTimestamp: number, endTimestamp: number) => ({
  scheduleShifts: ({ filter }: Asked) =>
    startTimestamp < filter.startingBeforeTimestamp && endTimestamp > filter.endingAfterTimestamp
      ? [{ id: "shift", startTimestamp, endTimestamp }]
      : [],
});
/**
 * Within this module the name hides the browser's global window. The punch window is 900 seconds,
 * a quarter of an hour.
 */
const window = { flagOutsideWindow: true, punchWindow: 15 * MINUTE };

test("whoever comes back in the morning is paid until their shift ended, with the photo of the first press", async () => {
  const { store, place, written } = open(
    punch(NOW - 19.5 * HOUR),
    shiftFrom(NOW - 19 * HOUR, NOW - 15 * HOUR),
  );
  store.dispatch(updatePreferenceIn(["advanced", "clockPicturesOn"], true));
  await text("Ana Ruiz").first().click();
  await userEvent.keyboard("1234");
  // Until the video element exists the value is undefined, and the poll tries again. Above 1 means
  // that the camera has delivered a frame, without which the press could have no picture to take.
  await expect.poll(() => document.querySelector("video")?.readyState).toBeGreaterThan(1);
  await button("Clock out").click();
  await expect.element(text("Such a long shift?")).toBeVisible();
  expect(await findFlaws(place.ownerDocument.body)).toEqual([]);
  await button("Forgot to clock out").click();
  // The shift was planned from 14:30 to 18:30, and its end is the time suggested. Counted from the
  // clock-in at 14:00 that makes 4.5 hours, so the limit of 14 isn't exceeded although 19.5 hours
  // have gone by.
  await expect.element(text("6:30 PM", { exact: true })).toBeInTheDocument();
  await reason.fill("The line at the tablet was long");
  await button("CLOCK OUT").click();
  await expect.element(button("DONE")).toBeVisible();
  expect(written()).toMatchObject([
    [
      "clockOut",
      {
        id: "latest",
        clockOutTimestamp: NOW - 15 * HOUR,
        photoPath: expect.stringMatching(/jpg$/),
        overMaxShift: false,
      },
    ],
  ]);
});

test("whoever stayed until after midnight types when they left, and may correct it", async () => {
  const { written } = open(punch(NOW - 21.5 * HOUR), shiftFrom(NOW - 21.5 * HOUR, NOW - 11.5 * HOUR));
  await enterForgotten("Forgot to clock out");
  // Clocked in at noon on Tuesday and planned until 22:00. The entries go back and forth over
  // midnight in the same form, so the day has to follow each time. "830" stays on Tuesday evening
  // although 8:30 on Wednesday has also passed, while "130" moves to Wednesday night, 8 hours ago,
  // even though 13:30 on Tuesday would come after the clock-in.
  for (const [typed, day, shown] of [
    ["3", "Tue, Mar 10, 2026", "3:00 PM"],
    ["130{ArrowUp}", "Wed, Mar 11, 2026", "1:31 AM"],
    ["1030", "Tue, Mar 10, 2026", "10:30 PM"],
    ["130am", "Wed, Mar 11, 2026", "1:30 AM"],
    ["830", "Tue, Mar 10, 2026", "8:30 PM"],
    ["130", "Wed, Mar 11, 2026", "1:30 AM"],
  ] as const) {
    await type(typed);
    await expect.element(text(shown, { exact: true })).toBeInTheDocument();
    await expect.element(text(day)).toBeVisible();
  }
  await reason.fill("The party went on");
  await button("CLOCK OUT").click();
  await expect.element(button("DONE")).toBeVisible();
  expect(written()).toMatchObject([["clockOut", { clockOutTimestamp: NOW - 8 * HOUR }]]);
});

test("whoever was planned until noon and left before it isn't paid until midnight", async () => {
  const { written } = open(punch(NOW - 25.5 * HOUR), shiftFrom(NOW - 25.5 * HOUR, NOW - 21.5 * HOUR));
  await enterForgotten("Forgot to clock out");
  // Clocked in at 8:00 and planned until noon. A half that was typed holds for the next entry:
  // "1145" after "1130pm" is still in the evening, and "1115" after "1130am" in the morning. A
  // lone "1" changes the hour and keeps the minutes, giving 1:15 PM, and the last "1130" is back
  // in the morning, 22 hours ago.
  for (const [typed, shown] of [
    ["4", "4:00 PM"],
    ["1130pm", "11:30 PM"],
    ["1145", "11:45 PM"],
    ["1130am", "11:30 AM"],
    ["1115", "11:15 AM"],
    ["1", "1:15 PM"],
    ["1130", "11:30 AM"],
  ] as const) {
    await type(typed);
    await expect.element(text(shown, { exact: true })).toBeInTheDocument();
  }
  await reason.fill("I had to catch my bus");
  await button("CLOCK OUT").click();
  await expect.element(button("DONE")).toBeVisible();
  expect(written()).toMatchObject([["clockOut", { clockOutTimestamp: NOW - 22 * HOUR }]]);
});

test("whoever clocked in once for two shifts is paid for both, and may still say that they left in the morning", async () => {
  // Two days ago from ten to three and from five to eleven, and the same yesterday.
  const scheduleShifts = [47.5, 40.5, 23.5, 16.5].map((hours, at) => ({
    id: String(at),
    startTimestamp: NOW - hours * HOUR,
    endTimestamp: NOW - (hours - (at % 2 ? 6 : 5)) * HOUR,
  }));
  const { written } = open(punch(NOW - 47.5 * HOUR), { scheduleShifts });
  await enterForgotten("Forgot to clock out");
  await expect.element(text("3:00 PM", { exact: true })).toBeInTheDocument();
  await type("1115");
  await expect.element(text("11:15 PM", { exact: true })).toBeInTheDocument();
  await button("AM or PM: later").click();
  await type("1130");
  await expect.element(text("11:30 AM", { exact: true })).toBeInTheDocument();
  // The evening is now chosen outright after the morning had been, and "11:15" without a half
  // keeps to it. The result, 34.25 hours ago, is 23:15 on the day of the clock-in, a quarter of an
  // hour after the second shift.
  await type("1115pm");
  await type("11:15");
  await reason.fill("The last guests stayed");
  await button("CLOCK OUT").click();
  await expect.element(button("DONE")).toBeVisible();
  expect(written()).toMatchObject([["clockOut", { clockOutTimestamp: NOW - 34.25 * HOUR }]]);
});

test("a forgotten clock-out stays one, though another device has clocked the person out meanwhile", async () => {
  const { answers, changeRows, written } = open(punch(NOW - 19.5 * HOUR));
  await text("Ana Ruiz").first().click();
  await userEvent.keyboard("1234");
  await button("Clock out").click();
  // The other device clocked Ana out at 8:30, while the question about the long shift was already
  // open here. The form still opens as a clock-out, and the press to save is what is turned down,
  // with nothing written.
  const latestClockPunch = punch(NOW - 19.5 * HOUR, { clockOutTimestamp: NOW - HOUR });
  answers.person = { ...ana, latestClockPunch };
  answers.people = [answers.person];
  await changeRows();
  await button("Forgot to clock out").click();
  await reason.fill("I was in a hurry");
  await type("800");
  await button("CLOCK OUT").click();
  await expect.element(text(/has just clocked on another device/)).toBeVisible();
  expect(written()).toEqual([]);
});

test("a forgotten clock-in is compared with the shift that there was", async () => {
  const { written } = open(null, {
    ...shiftFrom(NOW - 3.5 * HOUR, NOW - HOUR),
    settings: { ...settings, ...window },
  });
  await enterForgotten("Forgot to clock in");
  await expect.element(text("Last clock out: Not available")).toBeVisible();
  // Twenty minutes after the start at 6:00 is beyond the window of fifteen, hence the late flag.
  // The shift ended at 8:30, so it is found only for the time entered and not for the present one.
  await type("620");
  await expect.element(text("Shift Time: 6:00 AM – 8:30 AM")).toBeVisible();
  await reason.fill("The tablet was empty");
  await button("CLOCK IN").click();
  await expect.element(text(/after the shift started at 6:00 AM is flagged for a manager/)).toBeVisible();
  expect(written()).toMatchObject([
    [
      "clockIn",
      {
        personId: ana.id,
        clockInTimestamp: NOW - 3 * HOUR - 10 * MINUTE,
        manualInNote: "The tablet was empty",
        lateInFlag: true,
        noShiftFlag: false,
      },
    ],
  ]);
});

test("nobody was there earlier than the company lets them clock in", async () => {
  open(punch(NOW - 248 * HOUR, { clockOutTimestamp: NOW - 240 * HOUR }), {
    ...shiftFrom(NOW, NOW + 8 * HOUR),
    settings: { ...settings, ...window, shouldBlockEarlyPunches: true },
  });
  await enterForgotten("Forgot to clock in");
  await expect.element(text("Last clock out: 03/01/2026")).toBeVisible();
  await reason.fill("I helped");
  // The shift starts at 9:30 and the window is fifteen minutes, so 9:14 is one minute too early
  // and 9:15 is the first minute allowed.
  await type("914");
  await expect.element(text(/not allowed to clock in more than 15 minutes before/)).toBeVisible();
  await expect.element(button("CLOCK IN")).toBeDisabled();
  await type("915");
  await expect.element(button("CLOCK IN")).toBeEnabled();
});

test("what was entered stays until it is saved, unless its person has gone", async () => {
  const { answers, signIn } = open(punch(NOW - HOUR));
  // Set after the screen was drawn, yet in force for the press further down, as the answers are
  // shared.
  answers.clockOut = failing("The disk is full");
  await enterForgotten("Forgot to clock out");
  await reason.fill("I was called away");
  signIn(boss);
  await expect.element(reason).toHaveValue("I was called away");
  await button("CLOCK OUT").click();
  await expect.element(text("The punch of Ana Ruiz could not be saved.")).toBeVisible();
  await button("Close").click();
  await button("Keep editing").click();
  await expect.element(reason).toHaveValue("I was called away");

  // Neither the manager signing in nor the failed save cleared the form, but two minutes in which
  // nobody does anything do.
  await time.advance(2 * MINUTE * 1000);
  await expect.element(reason).not.toBeInTheDocument();
});

test("nobody goes on with what an admin has left open", async () => {
  const { signIn, signOut } = open(punch(NOW - HOUR));
  signIn(boss);
  await text("Ana Ruiz").first().click();
  await button("Forgot to clock out").click();
  await reason.fill("Ana has gone home");
  signOut();
  // No time passes here: signing out is enough to close the form, without the two minutes of the
  // test before.
  await time.advance(0);
  await expect.element(reason).not.toBeInTheDocument();
});

test("whoever finds the question about a long shift enters no time for its person", async () => {
  const { signIn, signOut } = open(punch(NOW - 19.5 * HOUR));
  await text("Ana Ruiz").first().click();
  await userEvent.keyboard("1234");
  await button("Clock out").click();
  await expect.element(text("Such a long shift?")).toBeVisible();
  await time.advance(2 * MINUTE * 1000);
  // The question is still on the screen after two minutes, but its button now leads back to the
  // clock, where the same choice is disabled until a PIN is entered. The second half checks the
  // same for a manager who has signed out.
  await button("Forgot to clock out").click();
  await expect.element(text("Ana Ruiz is still clocked in.")).toBeVisible();
  await expect.element(button("Forgot to clock out")).toBeDisabled();
  signIn(boss);
  await button("Clock out").click();
  await expect.element(text("Such a long shift?")).toBeVisible();
  signOut();
  await time.advance(0);
  await button("Forgot to clock out").click();
  await expect.element(button("Forgot to clock out")).toBeDisabled();
});

test("what was done on another device meanwhile is not overwritten", async () => {
  const { answers, written } = open(punch(NOW - 2 * HOUR));
  await enterForgotten("Forgot to start a break");
  await reason.fill("I was hungry");
  const shiftActivities = [pause(NOW - HOUR, NOW - HOUR / 2)];
  // Unlike the tests that call changeRows, this one doesn't tell the screen of the change. The
  // form still believes that there was no break, so the press has to look at the person afresh to
  // notice the one from 8:30 to 9:00.
  answers.person = { ...ana, latestClockPunch: punch(NOW - 2 * HOUR, { shiftActivities }) };
  await button("START BREAK").click();
  await expect.element(text(/has just clocked on another device/)).toBeVisible();
  expect(written()).toEqual([]);
});
