/*
 * Drives the home screen and its clock in a browser, with made-up answers and a clock that the
 * tests move. Most of the tests open the screen, tap on a person, type a PIN and press an action,
 * then compare what was written, what is shown and who is signed in. The fake answers remember the
 * latest punch, so what one step writes is what a later read returns. Beyond plain punches the
 * tests cover slow cameras, sign-outs, sleeping tablets, announcements, wrong PINs, long breaks
 * and failed writes.
 */
import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { leavePopups } from "../../components/portal/leavePopups";
import { noteActivity } from "../../core/application/activity";
import { cameraAccess } from "../../platform/camera";
import { keyValue } from "../../platform/keyValue";
import { createUnsaved, isAnythingUnsaved } from "../../router";
import { deviceAuthResponse, DeviceMode } from "../../state/auth/deviceAuth";
import { userLogin } from "../../state/auth/personAuth";
import { updatePreferences } from "../../state/settings/deviceSettings";
import { failing, type Fields } from "../../testing/answers";
import { driveClock, MORNING } from "../../testing/clock";
import { deferred } from "../../testing/deferred";
import { findFlaws } from "../../testing/findFlaws";
import { ana, asManager, ben } from "../../testing/people";
import { drawScreen } from "../../testing/screen";
import Home from "../home/Home";

/**
 * Advancing it lets timers run on the way. Setting it jumps ahead, as for a device that has slept,
 * and the timers get their turn only afterwards.
 */
const time = driveClock();
/**
 * Punches count in Unix seconds, while the test clock counts in milliseconds, hence the factors of
 * 1000 further down. The moment is 9:30 AM, as the texts expected below show.
 */
const NOW = MORNING / 1000;
const MINUTE = 60;
const HOUR = 3600;

const boss = asManager(ben);
/**
 * A running punch without breaks. 3.5 hours before 9:30 AM is 6:00 AM, which is why a clock-out at
 * once reads "3 h 30 m".
 */
const sinceSix = {
  id: "today",
  clockInTimestamp: NOW - 3.5 * HOUR,
  clockOutTimestamp: null,
  shiftActivities: [],
};
/**
 * Exact names also compare upper and lower case. Several tests rely on it to tell "Clock in" from
 * "Forgot to clock in" and from "CLOCK IN", or "Done" under the announcements from "DONE" after a
 * punch.
 */
const button = (name: string) => page.getByRole("button", { name, exact: true });
const clockOf = (name: string) => page.getByRole("dialog", { name });
/**
 * The name can stand on the screen more than once, so the first match is taken. Waiting for the
 * dialog matters because keys typed before it is open would not reach its PIN entry.
 */
const tapOn = async (name: string) => {
  await page.getByText(name).first().click();
  await expect.element(clockOf(name)).toBeVisible();
};
const enter = (pin: string) => userEvent.keyboard(pin);

/**
 * What a test leaves out gets a default. The punch is Ana's latest one, and the answers given here
 * replace the defaults of the same name.
 */
interface Options {
  readonly pin?: string;
  readonly punch?: Fields;
  readonly settings?: Fields;
  readonly preferences?: Fields;
  readonly answers?: Fields;
}

/** Opens the home screen of a shared device. What is written at its clock shows in the next answer. */
const open = ({ pin = "1234", punch, settings, preferences, answers }: Options = {}) => {
  // Shared by the answers below: writes change it, and reads of Ana's record return it as it is at
  // that moment.
  let latestClockPunch = punch;
  const person = () => ({ ...ana, pin, language: "en", latestClockPunch });
  // Wraps the fields that a write sets into an answer. They are merged over the latest punch, so a
  // clock-out keeps the id and the clock-in, while a new clock-in replaces the id and both times.
  const clocks =
    (more: (input: Fields) => Fields) =>
    ({ input }: { readonly input: Fields }) => {
      latestClockPunch = { ...latestClockPunch, ...more(input) };
      return { clockPunch: latestClockPunch };
    };
  const screen = drawScreen(<Home />, {
    path: "/home",
    answers: {
      people: () => [person(), { ...ben, pin: "4321" }],
      person,
      settings: { allowUnpaidBreaks: true, ...settings },
      scheduleShifts: [],
      clockPunchesForShift: [],
      announcements: [],
      clockIn: clocks(({ clockInTimestamp }) => ({ id: "new", clockInTimestamp, clockOutTimestamp: null })),
      clockOut: clocks(({ clockOutTimestamp }) => ({ clockOutTimestamp })),
      ...answers,
    },
  });
  // Switches the time clock on for this device. The preferences of a test are merged after it and
  // can override it.
  screen.store.dispatch(updatePreferences({ advanced: { timeclockOn: true, ...preferences } }));
  // Leaves out updates of the person, and from each input the mode and the mutation's id, so that
  // tests can compare the rest exactly.
  const written = () =>
    screen.writes
      .filter(({ name }) => name !== "updatePerson")
      .map(({ name, input: { mode: _mode, clientMutationId: _id, ...input } }) => [name, input]);
  // Advancing by nothing runs the timers that are already due, such as a sign-out put off until
  // others have saved. The result is undefined when nobody is signed in.
  const readSignedInId = async () => {
    await time.advance(0);
    return screen.store.state.personAuth.person.id;
  };
  return { ...screen, written, readSignedInId };
};

// This size is wide enough for the clock to stand beside the PIN pad. A test for a phone sets its
// own size afterwards.
beforeEach(async () => {
  await page.viewport(1280, 800);
  // Forgets wrong PINs of earlier tests.
  await keyValue.clear();
});

test.each([
  [1280, 800],
  [390, 844],
])("on %i x %i people clock in with PIN and photo, and go on with their lists", async (width, height) => {
  await page.viewport(width, height);
  const { written, place, readSignedInId } = open({ preferences: { clockPicturesOn: true } });
  await tapOn("Ana Ruiz");
  await enter("9999");
  await expect.element(page.getByText("Incorrect pin")).toBeVisible();
  // On the wide screen the clock is there from the start but can't be pressed. On the narrow one
  // it replaces the pad only after the right PIN.
  if (width > height) await expect.element(button("Clock in")).toBeDisabled();
  else await expect.element(button("Clock in")).not.toBeInTheDocument();
  await enter("1234");
  await expect.element(button("Clock in")).toBeEnabled();
  expect(await findFlaws(place.ownerDocument.body)).toEqual([]);
  // A state above 1 means that the video has a frame to show. A press before that could end up
  // without the photo expected below.
  await expect.poll(() => document.querySelector("video")?.readyState).toBeGreaterThan(1);
  await button("Clock in").click();
  await expect.element(button("DONE")).toBeVisible();
  // Ana has no shift, yet nothing is flagged, because the settings here don't ask for it. With
  // flagOutsideWindow, as in the test with the admin, noShiftFlag becomes true.
  const flags = { earlyInFlag: false, lateInFlag: false, noShiftFlag: false };
  const photo = { photoPath: expect.stringMatching(/jpg$/), thumbnailPath: expect.stringMatching(/jpg$/) };
  expect(written()).toEqual([["clockIn", { personId: ana.id, clockInTimestamp: NOW, ...flags, ...photo }]]);
  expect(await findFlaws(place.ownerDocument.body)).toEqual([]);
  await button("LOGIN").click();
  // The person's record is read after the login.
  await expect.poll(readSignedInId).toBe(ana.id);
});

// On a wide screen a correct PIN frees the clock at once, before the pad reports that it is done.
// The key "2" is still enabled at that point, which shows that the pad is waiting.
test("beside the PIN pad the clock takes a press at the last digit, while the keys still wait for more", async () => {
  const { written, store } = open({ pin: "2222" });
  await tapOn("Ana Ruiz");
  // The pause between the two pairs must not lose the first one: only all four digits together
  // make the PIN.
  await enter("22");
  await time.advance(800);
  await enter("22");
  await expect.element(button("Clock in")).toBeEnabled();
  await expect.element(button("2")).toBeEnabled();
  await button("Clock in").click();
  await expect.element(button("DONE")).toBeVisible();
  expect(written()).toMatchObject([["clockIn", { personId: ana.id }]]);
  // Nobody is asked for the same PIN again.
  await button("LOGIN").click();
  await time.advance(0);
  await expect.poll(() => store.state.personAuth.person.id).toBe(ana.id);
});

/** A camera that may be used, but never shows anything. */
const breakCamera = () => {
  const access = vi.spyOn(cameraAccess, "check").mockResolvedValue("granted");
  const camera = vi.spyOn(navigator.mediaDevices, "getUserMedia").mockReturnValue(new Promise(() => {}));
  onTestFinished(() => {
    access.mockRestore();
    camera.mockRestore();
  });
};

// After 2.5 seconds the punch has been saved without a photo. Its time is still that of the press,
// NOW, so the wait for the camera doesn't count.
test("a camera that gives nothing holds nobody up", async () => {
  breakCamera();
  const { written } = open({ preferences: { clockPicturesOn: true } });
  await tapOn("Ana Ruiz");
  await enter("1234");
  await button("Clock in").click();
  await time.advance(2500);
  await expect.element(page.getByText("Without a photo")).toBeVisible();
  expect(written()).toMatchObject([["clockIn", { clockInTimestamp: NOW }]]);
});

// Each row gives the session's length in seconds, the kind of device, who is signed in and who
// should be left. Only Ben's half-hour session on a shared device ends. One of eight hours stays,
// and so does any on a personal device.
test.each([
  ["a colleague's session", 1800, DeviceMode.Shared, ben, undefined],
  ["their own session", 1800, DeviceMode.Shared, ana, ana.id],
  ["a session for the whole day", 8 * HOUR, DeviceMode.Shared, ben, ben.id],
  ["the session of a phone's owner", 1800, DeviceMode.Personal, ben, ben.id],
])(
  "of all sessions a PIN at the clock ends only a colleague's: %s",
  async (_which, timeout, deviceMode, signedIn, expected) => {
    const { store, written, readSignedInId } = open({ preferences: { clockPicturesOn: true } });
    store.dispatch(deviceAuthResponse({ deviceMode }));
    store.dispatch(userLogin(signedIn, timeout));
    await tapOn("Ana Ruiz");
    const getCamera = () => document.querySelector("video");
    await expect.poll(() => getCamera()?.readyState).toBeGreaterThan(1);
    // Kept to compare the element itself: if the sign-out drew the panel anew, there would be
    // another video and the camera would have to start again.
    const camera = getCamera();
    await enter("1234");
    await expect.element(button("Clock in")).toBeEnabled();
    await expect.poll(readSignedInId).toBe(expected);
    expect(getCamera(), "it doesn't start anew").toBe(camera);
    await button("Clock in").click();
    await expect.element(button("DONE")).toBeVisible();
    // Read a second time because the punch must not end a session that the PIN has left alone.
    expect(await readSignedInId()).toBe(expected);
    expect(written()).toMatchObject([["clockIn", { personId: ana.id, photoPath: expect.any(String) }]]);
  },
);

// Four ways out of the message after a clock-out. The last is to do nothing, since it closes by
// itself after 10 seconds.
test.each([
  ["DONE", () => button("DONE").click()],
  ["LOGOUT", () => button("LOGOUT").click()],
  ["Escape", () => userEvent.keyboard("{Escape}")],
  ["nothing", () => time.advance(10_000)],
])("whoever clocks out reads it before they are signed out, and presses %s", async (_key, leave) => {
  const { signIn, readSignedInId } = open({ punch: sinceSix });
  signIn(ana);
  await tapOn("Ana Ruiz");
  await enter("1234");
  await button("Clock out").click();
  await expect.element(button("LOGOUT")).toBeVisible();
  // A second after the punch Ana is still signed in. The sign-out waits until the message is gone,
  // or it would take away what she is reading.
  await time.advance(1000);
  expect(await readSignedInId()).toBe(ana.id);
  await leave();
  await expect.element(button("DONE")).not.toBeInTheDocument();
  await expect.poll(readSignedInId).toBeUndefined();
});

// Only people who punch for themselves on a shared device are signed out. The admin and the owner
// of a phone keep their sessions.
test.each([
  ["somebody who goes on a break is signed out", "Start break", ana, DeviceMode.Shared, undefined],
  ["an admin who clocks others out stays signed in", "Clock out", boss, DeviceMode.Shared, boss.id],
  ["whoever clocks out on their own phone stays signed in", "Clock out", ana, DeviceMode.Personal, ana.id],
])("%s", async (_rule, action, signedIn, deviceMode, expected) => {
  const answers = { createShiftActivity: { shiftActivity: { id: "lunch" } } };
  const { signIn, store, readSignedInId } = open({ punch: sinceSix, answers });
  store.dispatch(deviceAuthResponse({ deviceMode }));
  signIn(signedIn);
  await tapOn("Ana Ruiz");
  // The admin punches for Ana without a PIN, so only Ana types one.
  if (signedIn === ana) await enter("1234");
  await button(action).click();
  await expect.element(button("DONE")).toBeVisible();
  await expect.element(button("END BREAK")).not.toBeInTheDocument();
  await button("DONE").click();
  await expect.element(button("DONE")).not.toBeInTheDocument();
  await expect.poll(readSignedInId).toBe(expected);
});

// Ana closes the clock while the punch still waits for the camera, and Ben's is opened meanwhile.
// She stays signed in until the punch is saved, 2.5 seconds later. It carries the time of her
// press, and Ben's clock stays open through the sign-out.
test("whoever has gone before a slow camera is done is signed out without having read anything", async () => {
  breakCamera();
  const { signIn, written, readSignedInId } = open({
    punch: sinceSix,
    preferences: { clockPicturesOn: true },
  });
  signIn(ana);
  await tapOn("Ana Ruiz");
  await enter("1234");
  await button("Clock out").click();
  await button("Close").click();
  await tapOn("Ben Adler");
  expect(await readSignedInId()).toBe(ana.id);
  await time.advance(2500);
  await expect.poll(readSignedInId).toBeUndefined();
  expect(written()).toMatchObject([["clockOut", { clockOutTimestamp: NOW }]]);
  await expect.element(clockOf("Ben Adler")).toBeVisible();
});

test("five wrong PINs close the clock for everybody", async () => {
  open();
  await tapOn("Ana Ruiz");
  // Four wrong tries only give a message. The fifth, after the loop, locks the entry.
  for (let tries = 1; tries < 5; tries += 1) {
    await enter("9999");
    await expect.element(page.getByText("Incorrect pin")).toBeVisible();
  }
  await enter("9999");
  await expect.element(page.getByText("Try again in 5 minutes")).toBeVisible();
  await button("Close").click();
  // The lock belongs to the device and not to the person, so Ben meets it too. His correct PIN
  // doesn't even count as digits until the five minutes are over.
  await tapOn("Ben Adler");
  await expect.element(page.getByText("Try again in 5 minutes")).toBeVisible();
  await enter("4321");
  await expect.element(page.getByText("0 of 4 digits")).toBeInTheDocument();
  await time.advance(5 * MINUTE * 1000);
  // The keys work once the device has noticed that the lock is over.
  await expect.element(page.getByText("Enter your pin")).toBeVisible();
  await enter("4321");
  await expect.element(button("Clock in")).toBeEnabled();
  // The clock closes by itself after somebody has walked away.
  await time.advance(MINUTE * 1000);
  await expect.element(clockOf("Ben Adler")).not.toBeInTheDocument();
});

// Ana has no shift and the settings block such clock-ins, so she is refused and gets no pad. An
// admin may still do it, but only while signed in: after the sign-out the button is disabled
// again.
test("an admin clocks others in without their PIN, but nobody else can, nor become them", async () => {
  const { signIn, signOut, written, store } = open({
    settings: { flagOutsideWindow: true, punchWindow: 900, shouldBlockEarlyPunches: true },
  });
  await tapOn("Ana Ruiz");
  await expect.element(page.getByText("You do not have a scheduled shift.")).toBeVisible();
  await expect.element(page.getByText("Cannot Clock In")).toBeVisible();
  signIn(boss);
  await expect.element(page.getByText(/^As an Admin, you may Clock In for/)).toBeVisible();
  await expect.element(button("Clock in")).toBeEnabled();
  // The admin is signed out before the window closes.
  signOut();
  await time.advance(0);
  await expect.element(button("Clock in")).toBeDisabled();
  signIn(boss);
  await button("Clock in").click();
  await expect.element(page.getByText(/without a scheduled shift are flagged/)).toBeVisible();
  expect(written()).toMatchObject([["clockIn", { personId: ana.id, noShiftFlag: true }]]);
  // Ana never typed a PIN here, so the login has to ask for one. Until she does, neither she nor
  // the admin is signed in.
  await button("LOGIN").click();
  await expect.element(page.getByText("Enter your pin")).toBeVisible();
  await time.advance(0);
  expect(store.state.personAuth.person.id).toBeUndefined();
});

// The shift starts at 9:50 and the window is 15 minutes, so 9:35 is the earliest time. After the
// five minutes the refusal gives way to the PIN pad without a new tap on the person.
test("whoever waits for the earliest time can clock in as soon as it has come", async () => {
  open({
    settings: { flagOutsideWindow: true, punchWindow: 15 * MINUTE, shouldBlockEarlyPunches: true },
    answers: {
      scheduleShifts: [{ id: "shift", startTimestamp: NOW + 20 * MINUTE, endTimestamp: NOW + 8 * HOUR }],
    },
  });
  await tapOn("Ana Ruiz");
  await expect.element(page.getByText("Cannot Clock In")).toBeVisible();
  await time.advance(5 * MINUTE * 1000);
  await expect.element(page.getByText("Enter your pin")).toBeVisible();
  await enter("1234");
  await expect.element(button("Clock in")).toBeEnabled();
});

// No PIN was entered, so the limit is an hour since the last touch, and 12 hours are far beyond
// it. The second that follows lets the overdue check run.
test("whoever comes back to a clock that they have left open isn't compared with the shifts of the day before", async () => {
  open();
  await tapOn("Ana Ruiz");
  // The tablet slept through the night, and its timers with it.
  time.set((NOW + 12 * HOUR) * 1000);
  await time.advance(1000);
  await expect.element(clockOf("Ana Ruiz")).not.toBeInTheDocument();
});

test("whoever wakes a tablet neither clocks nor becomes the person who was there before it slept", async () => {
  const { written } = open();
  // Jumps ahead and reports that the page is visible again, without advancing any timers. What
  // closes has to do so because of the waking itself.
  const wakeAfter = (minutes: number) => {
    time.set(time.now() + minutes * MINUTE * 1000);
    document.dispatchEvent(new Event("visibilitychange"));
  };
  await tapOn("Ana Ruiz");
  await enter("1234");
  await expect.element(button("Clock in")).toBeEnabled();
  // After a PIN the clock may stay open for one minute, so 25 are too many.
  wakeAfter(25);
  await expect.element(clockOf("Ana Ruiz")).not.toBeInTheDocument();

  await tapOn("Ana Ruiz");
  await enter("1234");
  await button("Clock in").click();
  // The message closes after 10 seconds and 3 have passed, so 7 are left when the tablet goes to
  // sleep. After 14 hours its login must be gone, or the next person could become Ana.
  await time.advance(3000);
  await expect.element(page.getByText("Dismissing in 7 seconds")).toBeVisible();
  wakeAfter(14 * 60);
  await expect.element(button("LOGIN")).not.toBeInTheDocument();
  expect(written()).toHaveLength(1);
});

/**
 * It has no questions, so "Done" can be pressed without answering anything.
 */
const announcement = {
  id: "sesame",
  title: "Sesame",
  file: { id: "file", name: "Sesame", fileExtension: "html", html: "<p>New dishes</p>" },
  questions: [],
};

// Leaving the announcements writes nothing and says which clock-in was lost. Reading them for four
// minutes keeps the time of the press, so both the message and the punch say 9:30 and not 9:34.
test("what people read before a clock-in costs them no pay, and whoever leaves it is told", async () => {
  const { written } = open({ answers: { announcements: [announcement] } });
  await tapOn("Ana Ruiz");
  await enter("1234");
  await expect.element(page.getByText("First there is 1 announcement to read.")).toBeVisible();
  await button("Clock in").click();
  await button("Exit").click();
  await expect.element(page.getByText('This action will cancel your "clock in".')).toBeVisible();
  await button("Yes, exit announcements").click();
  await expect.element(page.getByText(/^Ana Ruiz was not clocked in at 9:30 AM/)).toBeVisible();
  expect(written()).toEqual([]);

  await tapOn("Ana Ruiz");
  await enter("1234");
  await button("Clock in").click();
  await expect.element(button("Done")).toBeVisible();
  await time.advance(4 * MINUTE * 1000);
  await button("Done").click();
  await time.advance(0);
  await expect.element(page.getByText("03/11/26 9:30 AM")).toBeVisible();
  expect(written()).toContainEqual(["clockIn", expect.objectContaining({ clockInTimestamp: NOW })]);
});

// The punch goes through, but after two minutes of reading the PIN no longer counts as recent. The
// login therefore asks for it again instead of starting a session for Ana.
test("whoever reads to the end for somebody who was called away doesn't become them", async () => {
  const { store } = open({ answers: { announcements: [announcement] } });
  await tapOn("Ana Ruiz");
  await enter("1234");
  await button("Clock in").click();
  await expect.element(button("Done")).toBeVisible();
  await time.advance(2 * MINUTE * 1000);
  await button("Done").click();
  await time.advance(0);
  await button("LOGIN").click();
  await expect.element(page.getByText("Enter your pin")).toBeVisible();
  expect(store.state.personAuth.person.id).toBeUndefined();
});

test("whoever walks away from what they have to read is not clocked in hours later by somebody else", async () => {
  const { written, store, answers, changeRows } = open({ answers: { announcements: [announcement] } });
  // Noting activity first is needed because the parts before have moved the time far ahead.
  // Otherwise the announcements could count as abandoned as soon as they open.
  const begin = async () => {
    noteActivity();
    await tapOn("Ana Ruiz");
    await enter("1234");
    await button("Clock in").click();
    await expect.element(button("Done")).toBeVisible();
    expect(isAnythingUnsaved(), "a new version waits").toBe(true);
  };
  // Reads the messages from the store, where they add up over the whole test. The expected count
  // rises by one with each clock-in that is dropped with a notice.
  const told = () => store.getState().toaster.toastList.map(({ content }) => content);
  const atHalfPastNine =
    "Ana Ruiz was not clocked in at 9:30 AM, because the announcements were not read to the end.";
  const pass = async (minutes: number) => {
    time.set(time.now() + minutes * MINUTE * 1000);
    await time.advance(1000);
  };
  // A touch after 9 minutes starts the wait again, so the announcements are still there after 18.
  // One more minute makes 10 since the touch, and they close.
  await begin();
  await pass(9);
  // A touch, or a film that plays.
  noteActivity();
  await pass(9);
  await expect.element(button("Done")).toBeVisible();
  await pass(1);
  await expect.element(button("Done")).not.toBeInTheDocument();
  expect(told()).toEqual([atHalfPastNine]);

  // Somebody wakes the device, which has slept meanwhile.
  await begin();
  // The touch that wakes the device comes after the jump. It must not pass for a sign that
  // somebody has been reading for those three hours.
  time.set(time.now() + 3 * HOUR * 1000);
  noteActivity();
  await time.advance(1000);
  await expect.element(button("Done")).not.toBeInTheDocument();
  expect(told()).toHaveLength(2);

  // A notification is tapped, which leads to another screen.
  await begin();
  leavePopups(createUnsaved(), () => {});
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  expect(told()).toHaveLength(3);

  // They lose their last role.
  await begin();
  const { people } = answers;
  // Ana is no longer among the people, so there is nobody left to clock in. The announcements
  // close with a message and nothing remains unsaved.
  answers.people = [{ ...ben, pin: "4321" }];
  await changeRows();
  await expect.element(button("Done")).not.toBeInTheDocument();
  await expect.poll(told).toHaveLength(4);
  expect(isAnythingUnsaved()).toBe(false);
  answers.people = people;
  await changeRows();

  // They read it on another device.
  await begin();
  // Now she is back with a running punch, so she is already at work. The announcements close
  // silently, as nothing was lost, and the count of messages stays at four.
  answers.people = [{ ...ana, latestClockPunch: sinceSix }];
  await changeRows();
  await expect.element(button("Done")).not.toBeInTheDocument();
  expect(told()).toHaveLength(4);
  expect(written()).toEqual([]);
  expect(isAnythingUnsaved()).toBe(false);
});

test("what has to be read comes up however slow the device is, also when somebody has closed the clock", async () => {
  breakCamera();
  // Holds back the announcements until the test releases them, which is after the clock has been
  // closed and the camera given up.
  const read = deferred<readonly Fields[]>();
  const { written } = open({
    preferences: { clockPicturesOn: true },
    answers: { announcements: () => read.promise },
  });
  await tapOn("Ana Ruiz");
  await enter("1234");
  await button("Clock in").click();
  await button("Close").click();
  await time.advance(2500);
  read.resolve([announcement]);
  await expect.element(page.getByText("Sesame").first()).toBeVisible();
  // Closing the clock doesn't cancel the press, but nothing may be written before the
  // announcements have been read.
  expect(written()).toEqual([]);
});

test("an admin who is signed out while the camera takes its time leaves no form to others", async () => {
  breakCamera();
  const { signIn, signOut } = open({
    settings: { shouldAllowManualPunches: true },
    preferences: { clockPicturesOn: true },
  });
  signIn(boss);
  await tapOn("Ana Ruiz");
  await button("Forgot to clock in").click();
  // Only the button that was pressed shows that it is working, not the plain clock-in beside it.
  await expect.element(button("Forgot to clock in")).toHaveAttribute("aria-busy", "true");
  await expect.element(button("Clock in")).not.toHaveAttribute("aria-busy", "true");
  signOut();
  // When the camera gives up, the admin's right to punch is gone. Instead of a form to fill in
  // there is the PIN pad, and the button is disabled.
  await time.advance(2500);
  await expect.element(page.getByText("Enter your pin")).toBeVisible();
  await expect.element(button("Forgot to clock in")).toBeDisabled();
});

test("whoever is on a break ends it before anything else", async () => {
  // 31 minutes of a break planned for 30, which is just enough to show it as over its time. The
  // same punch is also given as the shift's only one, so that both sources agree.
  const shiftActivities = [{ id: "lunch", startTimestamp: NOW - 31 * MINUTE, endTimestamp: null }];
  const shift = {
    id: "shift",
    startTimestamp: NOW - 4 * HOUR,
    endTimestamp: NOW + 4 * HOUR,
    scheduleShiftActivities: [{ id: "planned", minutes: 30 }],
  };
  const punch = { ...sinceSix, shiftActivities };
  const { written } = open({
    punch,
    settings: { shouldAllowManualPunches: true },
    answers: {
      scheduleShifts: [shift],
      clockPunchesForShift: [punch],
      updateShiftActivity: { shiftActivity: { id: "lunch" } },
    },
  });
  await tapOn("Ana Ruiz");
  await enter("1234");
  await expect.element(page.getByText("Time on break:")).toBeVisible();
  await expect.element(page.getByText("Over Available Break Time:")).toBeVisible();
  await expect.element(button("Forgot to end the break")).toBeEnabled();
  await expect.element(button("Clock out")).not.toBeInTheDocument();
  await button("End break").click();
  await expect.element(page.getByText("31 min")).toBeVisible();
  // A login is offered only after a clock-in, so the end of a break leaves just "DONE", and the
  // message closes by itself.
  await expect.element(button("LOGIN")).not.toBeInTheDocument();
  expect(written()).toEqual([["updateShiftActivity", { id: "lunch", endTimestamp: NOW }]]);
  await time.advance(10_000);
  await expect.element(button("DONE")).not.toBeInTheDocument();
});

// Each row gives the first button, the minutes of break so far, those planned, and whether times
// may be entered by hand. At 90 minutes "Forgot to end the break" leads for a break planned for 30
// but not for one of 120, where it leads at 120. Without times by hand it never comes up.
test.each([
  ["Forgot to end the break", 90, 30, true],
  ["End break", 90, 120, true],
  ["Forgot to end the break", 120, 120, true],
  ["End break", 240, 30, false],
])(
  "'%s' comes first after %i minutes of a break planned for %i, also just before the next shift",
  async (first, minutes, planned, shouldAllowManualPunches) => {
    // Starts one minute short, so the same test sees both sides of the limit: at 89 minutes "End
    // break" is first, and a minute later the row's own button.
    const lunch = { id: "lunch", startTimestamp: NOW - (minutes - 1) * MINUTE, endTimestamp: null };
    const shift = {
      id: "shift",
      startTimestamp: NOW - 5 * HOUR,
      endTimestamp: NOW + 10 * MINUTE,
      scheduleShiftActivities: [{ id: "planned", minutes: planned }],
    };
    // It starts in 10 minutes, within the window of 15, and has no planned break. The break must
    // still be measured by the shift that is under way.
    const next = { id: "next", startTimestamp: NOW + 10 * MINUTE, endTimestamp: NOW + 4 * HOUR };
    open({
      punch: { ...sinceSix, clockInTimestamp: NOW - 5 * HOUR, shiftActivities: [lunch] },
      settings: { shouldAllowManualPunches, punchWindow: 15 * MINUTE },
      answers: { scheduleShifts: [shift, next], updateShiftActivity: { shiftActivity: { id: "lunch" } } },
    });
    await tapOn("Ana Ruiz");
    // Takes the first button whose name ends in "break". It is looked up anew at each use, so it
    // follows a change of order.
    const main = page.getByRole("button", { name: /break$/ }).first();
    await expect.element(main).toHaveAccessibleName("End break");
    await userEvent.keyboard("{Escape}");
    await time.advance(MINUTE * 1000);
    await tapOn("Ana Ruiz");
    await expect.element(main).toHaveAccessibleName(first);
    await enter("1234");
    await main.click();
    if (first === "End break") await expect.element(page.getByText("Break End Time:")).toBeVisible();
    else await expect.element(button("END BREAK")).toBeVisible();
  },
);

// The first two numbers are the hours since the break and since the clock-in. From 6 hours of
// break on, a forgotten clock-out is offered as well, and from 14 hours after the clock-in it
// comes first. Just below each limit, at 5.9 and 13.9, that isn't so yet.
test.each([
  [5.9, 15, true, ["Forgot to end the break", "End break"]],
  [6, 13.9, true, ["Forgot to end the break", "End break", "Forgot to clock out"]],
  [6, 14, true, ["Forgot to clock out", "End break", "Forgot to end the break"]],
  [15, 19, false, ["End break"]],
])(
  "after %f hours of a break, %f hours after the clock-in, and with times by hand: %s, the clock offers %j",
  async (onBreak, atWork, shouldAllowManualPunches, offered) => {
    const shiftActivities = [{ id: "break", startTimestamp: NOW - onBreak * HOUR, endTimestamp: null }];
    open({
      punch: { ...sinceSix, clockInTimestamp: NOW - atWork * HOUR, shiftActivities },
      settings: { shouldAllowManualPunches },
    });
    await tapOn("Ana Ruiz");
    // No PIN is needed, as a wide screen shows the buttons before one is entered. Their order in
    // the page is what counts here.
    const buttons = clockOf("Ana Ruiz").getByRole("button", { name: /break$|clock out$/ });
    await expect.poll(() => buttons.elements().map(({ textContent }) => textContent)).toEqual(offered);
  },
);

test("after a shift of such a length people are asked first, and the time is that of the press", async () => {
  const { written } = open({ punch: sinceSix, settings: { maxShiftSeconds: 3 * HOUR } });
  await tapOn("Ana Ruiz");
  await enter("1234");
  await button("Clock out").click();
  await expect.element(page.getByText(/The longest shift here is 3 hr/)).toBeVisible();
  // The question stays open for a minute, yet the clock-out is saved with the first press, NOW.
  // Three and a half hours are over the limit of three, so the punch is also marked as too long.
  await time.advance(MINUTE * 1000);
  await button("Clock out").click();
  await expect.element(page.getByText("3 h 30 m")).toBeVisible();
  await expect.element(button("CLOCK IN")).not.toBeInTheDocument();
  expect(written()).toMatchObject([
    ["clockOut", { id: "today", clockOutTimestamp: NOW, overMaxShift: true }],
  ]);
});

// Yesterday's shift began 24 hours ago and ended 16 hours ago. Only the reason is typed in, so the
// clock-out gets the shift's end and the message shows 8 hours.
test("whoever enters in the afternoon that they left yesterday can clock in for today, with their PIN", async () => {
  const { signIn, written, readSignedInId } = open({
    punch: { ...sinceSix, clockInTimestamp: NOW - 24 * HOUR },
    settings: { shouldAllowManualPunches: true, maxShiftSeconds: 14 * HOUR },
    answers: {
      scheduleShifts: [{ id: "s", startTimestamp: NOW - 24 * HOUR, endTimestamp: NOW - 16 * HOUR }],
    },
  });
  signIn(ana);
  await tapOn("Ana Ruiz");
  await enter("1234");
  await button("Clock out").click();
  await button("Forgot to clock out").click();
  await page.getByRole("textbox", { name: /^You must enter the reason/ }).fill("I was in a hurry");
  await button("CLOCK OUT").click();
  await expect.element(page.getByText("8 h 0 m")).toBeVisible();
  await time.advance(1000);
  // Opens the clock again for the new day, but the PIN from before doesn't carry over, and Ana has
  // been signed out. The clock-in is at NOW + 1 because one second has passed since.
  await button("CLOCK IN").click();
  await expect.element(button("Clock in")).toBeDisabled();
  await expect.poll(readSignedInId).toBeUndefined();
  await enter("1234");
  await button("Clock in").click();
  await expect.element(button("LOGIN")).toBeVisible();
  expect(written()).toMatchObject([
    ["clockOut", { clockOutTimestamp: NOW - 16 * HOUR }],
    ["clockIn", { clockInTimestamp: NOW + 1 }],
  ]);
});

test("whoever is on the list only while at work reads that they are clocked out", async () => {
  let isAtWork = true;
  const person = { ...ana, pin: "1234", latestClockPunch: sinceSix };
  const clockOut = () => {
    isAtWork = false;
    return { clockPunch: { id: sinceSix.id, clockOutTimestamp: NOW } };
  };
  // Once the clock-out is saved, a new read of the list no longer contains Ana. The message must
  // keep its own data to go on showing her hours.
  const people = () => (isAtWork ? [person] : []);
  const settings = { maxShiftSeconds: 3 * HOUR };
  const { changeRows } = open({ punch: sinceSix, settings, answers: { people, clockOut } });
  await tapOn("Ana Ruiz");
  await enter("1234");
  await button("Clock out").click();
  await expect.element(page.getByText("Such a long shift?")).toBeVisible();
  // Two hours pass before the answer, but the press came first: from 6:00 to 9:30 is still "3 h 30
  // m".
  await time.advance(2 * HOUR * 1000);
  await button("Clock out").click();
  await expect.element(button("CLOCK IN")).toBeVisible();
  await changeRows();
  await expect.element(page.getByText("No People Added")).toBeInTheDocument();
  await expect.element(page.getByText("3 h 30 m")).toBeVisible();
  // A new clock-in needs a person on the list, so this button goes while the message stays.
  await expect.element(button("CLOCK IN")).not.toBeInTheDocument();
});

test("a punch that could not be saved is tried again with its time, one made elsewhere is not made twice", async () => {
  const { answers, written } = open();
  const { clockIn } = answers;
  answers.clockIn = failing("The disk is full");
  await tapOn("Ana Ruiz");
  await enter("1234");
  await button("Clock in").click();
  await expect.element(page.getByText("The punch of Ana Ruiz could not be saved.")).toBeVisible();
  await button("Close").click();
  await time.advance(30_000);
  // Ben gets an answer of his own, because the usual one would store his punch as Ana's latest.
  answers.clockIn = () => ({ clockPunch: { id: "other" } });
  await tapOn("Ben Adler");
  await enter("4321");
  await button("Clock in").click();
  await button("DONE").click();
  answers.clockIn = clockIn;
  // The second try repeats Ana's own time and not the current one, so her punch stays at NOW
  // although Ben's, 30 seconds later, was saved before it. The failed try counts among the writes
  // too.
  await button("Try again").click();
  await expect.element(button("DONE")).toBeVisible();
  expect(written()).toMatchObject([
    ["clockIn", { personId: ana.id, clockInTimestamp: NOW }],
    ["clockIn", { personId: ben.id, clockInTimestamp: NOW + 30 }],
    ["clockIn", { personId: ana.id, clockInTimestamp: NOW }],
  ]);

  // The list doesn't show the punch yet.
  await button("DONE").click();
  await tapOn("Ana Ruiz");
  await enter("1234");
  await button("Clock in").click();
  await expect.element(page.getByText(/has just clocked on another device/)).toBeVisible();
  expect(written()).toHaveLength(3);
});

// 1e13 seconds lie beyond the last date that JavaScript can hold, 8.64e12, so there are no hours
// to show. A start two hours ahead is a real time, but the end can't come before it, which leaves
// zero minutes.
test.each([
  [1e13, "Not available"],
  [NOW + 2 * HOUR, "0 m"],
])("a start at %i that cannot be true gives nobody hours", async (clockInTimestamp, worked) => {
  open({ punch: { ...sinceSix, clockInTimestamp } });
  await tapOn("Ana Ruiz");
  await enter("1234");
  // The running time in the clock has to cope with both starts as well, before anything is
  // pressed.
  await expect.element(clockOf("Ana Ruiz").getByText("0 m", { exact: true })).toBeVisible();
  await button("Clock out").click();
  await expect.element(page.getByText("Hours Worked:")).toBeVisible();
  await expect.element(clockOf("Ana Ruiz").getByText(worked, { exact: true })).toBeVisible();
  expect(document.body.textContent).not.toMatch(/NaN|Invalid/);
});

test("whoever punches again after a failure reads no more of it", async () => {
  const { answers } = open();
  const { clockIn } = answers;
  answers.clockIn = failing("The disk is full");
  // The first round fails and leaves its message behind. The second succeeds, and the old message
  // has to go, or Ana would think that her punch was still not saved.
  for (const isLast of [false, true]) {
    if (isLast) answers.clockIn = clockIn;
    await tapOn("Ana Ruiz");
    await enter("1234");
    await button("Clock in").click();
    await button(isLast ? "DONE" : "Close").click();
  }
  await expect.element(page.getByText("The punch of Ana Ruiz could not be saved.")).not.toBeInTheDocument();
});
