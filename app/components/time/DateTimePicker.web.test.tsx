/*
 * These tests drive DateTimePicker in a browser the way people do, with taps, key presses, buttons
 * and a raw touch. Each renders a small owner that keeps the date in state and hands it back, so
 * that every change takes the full way through onDateChange and the date prop. What the picker has
 * understood is then read from its status texts or its fields. Steps within a test build on each
 * other, since the picker remembers what was said before as long as its owner keeps the time that
 * followed from it.
 */
import { useState } from "react";
import { expect, test } from "vitest";
import { cdp, page, userEvent } from "vitest/browser";
import { onLocalDay } from "../../core/time";
import { stopClock } from "../../testing/clock";
import { findFlaws } from "../../testing/findFlaws";
import { emptyPlace } from "../../testing/place";
import { DateTimePicker } from "./DateTimePicker";

const root = emptyPlace({ fillsPage: true });
const Picker = () => {
  const [date, setDate] = useState(onLocalDay("2026-03-11 10:00"));
  return <DateTimePicker mode="time" date={date} onDateChange={setDate} />;
};
const field = (name: string) => page.getByRole("textbox", { name });
/**
 * With mode "time" this finds one element. With "datetime" the day is a status too and comes
 * before the time, so those tests read the day from first() and the time from last().
 */
const time = page.getByRole("status");
/** Digits are typed, into the minute after a colon, and buttons pressed. */
const enter = async (step: string) => {
  // ":30p" gives a colon and "30p", "700" gives an empty colon and "700". "Day: later" doesn't
  // begin with a digit, so nothing matches and the step is taken for the name of a button.
  const [, colon, digits] = /^(:?)(\d.*)/.exec(step) ?? [];
  if (!digits) return page.getByRole("button", { name: step }).click();
  // The tap matters even where the field has the focus already: it drops the digits typed before,
  // so that these begin a new number.
  await field(colon ? "Minute" : "Hour").click();
  await userEvent.keyboard(digits);
};

test("a time is typed without a tap in between, and steps go on from there", async () => {
  root.render(<Picker />);
  await field("Hour").click();
  // All three digits go to whatever has the focus, so the picker itself has to lead from the hour
  // to the minute.
  await userEvent.keyboard("630");
  await expect.element(time).toHaveTextContent("6:30 AM");
  await page.getByRole("button", { name: "AM or PM: later" }).click();
  await expect.element(time).toHaveTextContent("6:30 PM");

  // None of these says AM or PM, so the PM chosen with the button has to last through all of them.
  // The expected hour is what remains without the ending: "230" and "2:30" both leave "2".
  for (const typed of ["230", "2:30", "130", "1:30", "11:30"]) {
    await field("Hour").click();
    await userEvent.keyboard(typed);
    await expect.element(time).toHaveTextContent(`${typed.replace(/:?30$/, "")}:30 PM`);
  }

  // A digit may be the first of two. What no time has begins anew.
  await field("Hour").click();
  await userEvent.keyboard("11");
  await expect.element(field("Minute")).toHaveFocus();
  // 75 is no minute, so the 5 doesn't join the 7 but replaces it, which makes 05.
  await userEvent.keyboard("75");
  await expect.element(time).toHaveTextContent("11:05 PM");
  // The key is heard by the stepper around the field. The step ends the typing, so the field shows
  // the whole new number, 06, instead of the digits typed.
  await userEvent.keyboard("{ArrowUp}");
  await expect.element(field("Minute")).toHaveValue("06");
  // An emptied hour is not a time without an hour: the step on the minute, from 06 back to 05,
  // brings the 11 back into the field.
  await field("Hour").fill("");
  await page.getByRole("button", { name: "Minute: earlier" }).click();
  await expect.element(field("Hour")).toHaveValue("11");
  await expect.element(time).toHaveTextContent("11:05 PM");
  expect(await findFlaws(document.body)).toEqual([]);
});

// The rows follow each other in one picker. Its owner keeps each time as it is, so all of them are
// still judged from the 10:00 AM with which it opened.
test("a time is what people read in it, by clocks of 12 and of 24 hours, also once they have corrected it", async () => {
  root.render(<Picker />);
  for (const [typed, expected] of [
    ["1630", "4:30 PM"],
    ["130", "1:30 PM"],
    ["0900", "9:00 AM"],
    ["16:30", "4:30 PM"],
    ["1700", "5:00 PM"],
    ["115", "1:15 PM"],
    ["230 am", "2:30 AM"],
    ["1230pm", "12:30 PM"],
    ["2210", "10:10 PM"],
    ["15{Backspace}630", "4:30 PM"],
    ["1630{Backspace}5", "4:35 PM"],
  ] as const) {
    await field("Hour").click();
    // Braces name a key: "15{Backspace}630" leaves 1630 and "1630{Backspace}5" leaves 1635. The
    // second deletes in the minute, after the focus has moved on.
    await userEvent.keyboard(typed);
    await expect.element(time).toHaveTextContent(expected);
  }
  // Here the text comes as a whole instead of key by key, and with a dot between hour and minute.
  await field("Hour").fill("9.45");
  await expect.element(time).toHaveTextContent("9:45 AM");
  // 115 is 1:15, but who taps on the minute is done with the hour.
  await field("Hour").click();
  await userEvent.keyboard("11");
  // The tap puts a colon in place of the typed hour, so the 5 is read as ":5" and the 11 stays.
  await field("Minute").click();
  await userEvent.keyboard("5");
  await expect.element(time).toHaveTextContent("11:05 AM");
});

test("a finger that scrolls from the hour doesn't take the digits away from the minute", async () => {
  root.render(<Picker />);
  await field("Hour").click();
  await userEvent.keyboard("11");
  const { x, y } = field("Hour").element().getBoundingClientRect();
  // The test may run within a frame, while the touch is sent in coordinates of the whole page.
  // Without adding the frame's place, the finger would come down somewhere else.
  const frame = window.frameElement?.getBoundingClientRect() ?? { x: 0, y: 0 };
  const touch = { x: frame.x + x + 9, y: frame.y + y + 9 };
  // A touch that moves on for 99 pixels is a scroll and ends without a click, which is why the
  // picker begins anew on click and not on the first touch.
  await cdp().send("Input.dispatchTouchEvent", { type: "touchStart", touchPoints: [touch] });
  await cdp().send("Input.dispatchTouchEvent", {
    type: "touchMove",
    touchPoints: [{ ...touch, y: touch.y + 99 }],
  });
  await cdp().send("Input.dispatchTouchEvent", { type: "touchEnd", touchPoints: [] });
  // These digits reach the minute only if the focus has stayed there. In the hour they would have
  // begun a new time.
  await userEvent.keyboard("45");
  await expect.element(time).toHaveTextContent("11:45 AM");
});

test("what its owner moves along with a time goes by all that was typed, not by the first digit", async () => {
  const Span = () => {
    const [{ start, end }, setSpan] = useState({
      start: onLocalDay("2026-03-11 10:00"),
      end: onLocalDay("2026-03-11 11:30"),
    });
    // The end moves only when the start passes it. Should the first "1" of "1030" be taken for
    // 1:00 PM, the end goes to 2:00 PM. The picker therefore reports each further digit to the
    // handler from before the first one, which still knows the end as 11:30.
    const move = (date: typeof start) =>
      setSpan({ start: date, end: date.isAfter(end) ? date.add(1, "hour") : end });
    return (
      <>
        <DateTimePicker
          mode="time"
          date={start}
          onDateChange={move}
          startDate={onLocalDay("2026-03-11 07:00")}
        />
        <p>{`to ${end.format("HH:mm")}`}</p>
      </>
    );
  };
  root.render(<Span />);
  await field("Hour").click();
  await userEvent.keyboard("1030");
  await expect.element(time).toHaveTextContent("10:30 AM");
  await expect.element(page.getByText("to 11:30")).toBeVisible();
});

test("offers no day before the first one", async () => {
  const Days = () => {
    const [date, setDate] = useState(onLocalDay("2026-03-11 08:00"));
    // The picker opens at 08:00 and this day starts at 14:00, but the button goes by days alone:
    // one step back is possible, a second isn't.
    const startDate = onLocalDay("2026-03-10 14:00");
    return <DateTimePicker mode="datetime" date={date} startDate={startDate} onDateChange={setDate} />;
  };
  root.render(<Days />);
  const earlier = page.getByRole("button", { name: "Day: earlier" });
  await earlier.click();
  await expect.element(page.getByText("Tue, Mar 10, 2026")).toBeVisible();
  await expect.element(earlier).toBeDisabled();
  await page.getByRole("button", { name: "Day: later" }).click();
  await expect.element(earlier).toBeEnabled();
});

test("a time that is over today is meant tomorrow, also by whoever then goes to tomorrow, until it is changed back", async () => {
  // The owner reads this variable whenever it renders or is told a time, so a new value lets time
  // pass for it.
  let now = onLocalDay("2026-03-11 15:41");
  const Planned = () => {
    const [date, setDate] = useState(now);
    // Nothing is planned for the past.
    const plan = (chosen: typeof now) => setDate(chosen.isBefore(now) ? now : chosen);
    return <DateTimePicker mode="datetime" date={date} startDate={now} isPlanned onDateChange={plan} />;
  };
  const press = (name: string) => page.getByRole("button", { name }).click();
  const type = async (keys: string) => {
    await field("Hour").click();
    await userEvent.keyboard(keys);
  };
  const expectTime = async (day: string, shown: string) => {
    await expect.element(time.last()).toHaveTextContent(shown);
    await expect.element(time.first()).toHaveTextContent(day);
  };
  root.render(<Planned key="tapped" />);
  await type("700");
  await expectTime("Wed, Mar 11, 2026", "7:00 PM");
  // 7:00 AM is over at 15:41, so the same press that changes the half also moves the day.
  await press("AM or PM: later");
  await expectTime("Thu, Mar 12, 2026", "7:00 AM");
  await press("AM or PM: later");
  await expectTime("Wed, Mar 11, 2026", "7:00 PM");
  await press("AM or PM: later");
  await press("Minute: later");
  // Nobody has named a day yet, the time has only moved to Thursday by itself. This step confirms
  // Thursday, and just the next one goes on to Friday.
  await press("Day: later");
  await expectTime("Thu, Mar 12, 2026", "7:01 AM");
  await press("Day: later");
  // Now that a day was chosen, the half changes within it.
  await press("AM or PM: later");
  await expectTime("Fri, Mar 13, 2026", "7:01 PM");

  // Another key makes React mount a new picker, which knows nothing of what was said to the one
  // before.
  root.render(<Planned key="typed" />);
  await type("730am");
  await expectTime("Thu, Mar 12, 2026", "7:30 AM");
  // Without a half of its own, this keeps the "am" typed before.
  await type("800");
  await expectTime("Thu, Mar 12, 2026", "8:00 AM");
  await type("805pm");
  await expectTime("Wed, Mar 11, 2026", "8:05 PM");
  await type("3");
  await field("Minute").click();
  await userEvent.keyboard("50");
  await expectTime("Wed, Mar 11, 2026", "3:50 PM");

  // A wrong tap is taken back a minute later.
  root.render(<Planned key="late" />);
  await press("AM or PM: later");
  await expectTime("Thu, Mar 12, 2026", "3:41 AM");
  now = now.add(1, "minute");
  // The picker was drawn before the minute passed and still has 15:41 as its start. The owner
  // compares with the new time and raises 3:41 PM to 3:42 PM.
  await press("AM or PM: later");
  await expectTime("Wed, Mar 11, 2026", "3:42 PM");

  now = onLocalDay("2026-03-11 22:10");
  root.render(<Planned key="evening" />);
  await type("700");
  await expectTime("Thu, Mar 12, 2026", "7:00 AM");
  await press("AM or PM: later");
  await expectTime("Thu, Mar 12, 2026", "7:00 PM");
  await type("1105p");
  await expectTime("Wed, Mar 11, 2026", "11:05 PM");
  // The minute 05 stays from "1105p", and 10:05 PM is over at 22:10, so this means tomorrow.
  await type("10p");
  await expectTime("Thu, Mar 12, 2026", "10:05 PM");
});

test("a time for another day is one of the working day, until somebody has said more", async () => {
  const now = onLocalDay("2026-03-11 21:18");
  const Planned = () => {
    const [date, setDate] = useState(now);
    return <DateTimePicker mode="datetime" date={date} startDate={now} isPlanned onDateChange={setDate} />;
  };
  root.render(<Planned />);
  for (const [step, day, shown] of [
    ["Day: later", "Thu, Mar 12, 2026", "9:18 PM"],
    ["700", "Thu, Mar 12, 2026", "7:00 AM"],
    ["330", "Thu, Mar 12, 2026", "3:30 PM"],
    ["Day: later", "Fri, Mar 13, 2026", "3:30 PM"],
    ["8p", "Fri, Mar 13, 2026", "8:30 PM"],
    ["1100", "Fri, Mar 13, 2026", "11:00 PM"],
    ["AM or PM: later", "Fri, Mar 13, 2026", "11:00 AM"],
    ["AM or PM: later", "Fri, Mar 13, 2026", "11:00 PM"],
    ["930", "Fri, Mar 13, 2026", "9:30 PM"],
  ] as const) {
    // The order of the rows counts: "8p" keeps the 30 of the "330" before it, and "1100" keeps its
    // PM.
    await enter(step);
    await expect.element(time.last()).toHaveTextContent(shown);
    await expect.element(time.first()).toHaveTextContent(day);
  }
});

test("in the evening, a time of a chosen day isn't taken for one of the night after it", async () => {
  const Evening = () => {
    const now = onLocalDay("2026-03-11 22:30");
    const [date, setDate] = useState(now);
    const startDate = onLocalDay("2026-03-10 10:00");
    return (
      <DateTimePicker
        mode="datetime"
        date={date}
        startDate={startDate}
        endDate={now}
        onDateChange={setDate}
      />
    );
  };
  root.render(<Evening />);
  await page.getByRole("button", { name: "Day: earlier" }).click();
  await field("Hour").click();
  // 1:30 AM of the next day would be nearer to 22:30, at 3 hours instead of 9, but the step back
  // has chosen Tuesday.
  await userEvent.keyboard("130");
  await expect.element(page.getByText("1:30 PM")).toBeInTheDocument();
  await expect.element(page.getByText("Tue, Mar 10, 2026")).toBeVisible();
});

// A row holds the clock, the steps, and the day and time expected after the last one. A fifth
// entry is the day and time with which the picker opens, where that isn't the clock's: "10 19:00"
// is the evening before.
test.each([
  ["21:00", ["1230"], "Wed, Mar 11, 2026", "12:30 PM"],
  ["09:00", ["10pm"], "Wed, Mar 11, 2026", "10:00 PM"],
  // Right after midnight, the evening before is nearer.
  ["00:20", ["1145"], "Tue, Mar 10, 2026", "11:45 PM"],
  ["00:20", ["2345"], "Tue, Mar 10, 2026", "11:45 PM"],
  ["00:20", ["1800"], "Wed, Mar 11, 2026", "6:00 PM"],
  ["00:20", ["1145pm", "1215"], "Wed, Mar 11, 2026", "12:15 AM"],
  ["00:20", ["1145", "AM or PM: later"], "Wed, Mar 11, 2026", "11:45 AM"],
  ["00:20", ["1145", "AM or PM: later", "AM or PM: later"], "Tue, Mar 10, 2026", "11:45 PM"],
  ["00:20", ["1145", "Day: later", "1130"], "Wed, Mar 11, 2026", "11:30 PM"],
  ["00:20", ["600a", "700"], "Wed, Mar 11, 2026", "7:00 AM"],
  // A minute alone leaves the hour that people have read.
  ["08:42", ["2", ":55"], "Wed, Mar 11, 2026", "2:55 PM"],
  ["10:12", ["7", ":30p"], "Wed, Mar 11, 2026", "7:30 PM"],
  ["05:15", ["600pm"], "Wed, Mar 11, 2026", "6:00 PM"],
  // Somebody has chosen the day, now or at an earlier answer.
  ["00:20", ["Day: later", "1145"], "Thu, Mar 12, 2026", "11:45 AM"],
  ["00:20", ["530pm"], "Tue, Mar 10, 2026", "5:30 PM", "10 19:00"],
] as const)("at %s without limits, %j means %s, %s", async (clock, steps, day, shown, opened?) => {
  // Stopped before the picker is drawn, so that a row means the same whenever the tests run.
  stopClock(onLocalDay(`2026-03-11 ${clock}`).valueOf());
  const AnyDay = () => {
    const [date, setDate] = useState(onLocalDay(`2026-03-${opened ?? `11 ${clock}`}`));
    return <DateTimePicker mode="datetime" date={date} onDateChange={setDate} />;
  };
  root.render(<AnyDay />);
  for (const step of steps) await enter(step);
  await expect.element(time.first()).toHaveTextContent(day);
  await expect.element(time.last()).toHaveTextContent(shown);
});
