/*
 * Touches a pad with up to three fingers and reads from the typed text which keys were pressed,
 * and in which order. Both `dropStrayTaps` and `pressWithEachFinger` listen from the start, and
 * what they remember goes on from test to test. `time.advance` sets off the timer in `settle`,
 * while `stayFor` spaces the touches, which are judged by their own time stamps. Each test has to
 * lift its fingers, or the next one would begin with several on the screen.
 */
import { type ReactNode, useState } from "react";
import { Pressable, Text, TextInput, View } from "react-native";
import { beforeEach, expect, onTestFinished, test } from "vitest";
import { type Locator, page, userEvent } from "vitest/browser";
import { driveClock } from "../../testing/clock";
import { newFinger, stayFor } from "../../testing/fingers";
import { emptyPlace } from "../../testing/place";
import { TYPED_FAST } from "../taps";
import { pressWithEachFinger } from "./overlappingTaps.web";
import { dropStrayTaps } from "./strayTaps.web";

dropStrayTaps();
pressWithEachFinger();
const time = driveClock();
const root = emptyPlace();

const GAP = 8;
const SIZE = 60;

/** Keys that are drawn anew with each digit, as some with icons are, and a field that saves what it holds at its end. */
const Pad = () => {
  const [typed, setTyped] = useState("");
  const [text, setText] = useState("Rice");
  // Follows each digit once the field has lost the focus. A key knows only the value of the last
  // drawing, so the next digit shows whether the blur was drawn before the click.
  const [saved, setSaved] = useState("");
  // The new `key` takes the text off the page under a finger that is still down. Its `touchend`
  // then no longer reaches the window, only `endOutside`.
  return (
    <View tabIndex={-1}>
      <Text role="status">{typed}</Text>
      <View style={{ flexDirection: "row", gap: GAP }}>
        {["1", "2", "3", "4"].map((digit) => (
          <Pressable
            key={digit}
            role="button"
            onPress={() => setTyped(typed + digit + saved)}
            style={{ width: SIZE, height: SIZE }}
          >
            <Text key={typed}>{digit}</Text>
          </Pressable>
        ))}
      </View>
      <TextInput aria-label="Dish" value={text} onChangeText={setText} onBlur={() => setSaved(text)} />
    </View>
  );
};
const status = page.getByRole("status");
const key = (digit: string) => middleOf(page.getByRole("button", { name: digit }));
const typed = () => status.element().textContent;

interface Point {
  readonly x: number;
  readonly y: number;
}

beforeEach(() => stayFor(1000));

const fingers = [newFinger(), newFinger(), newFinger()] as const;
type Finger = 0 | 1 | 2;
const down = (finger: Finger, { x, y }: Point) => fingers[finger].touch(x, y);
const up = (finger: Finger) => fingers[finger].lift();
const tap = async (finger: Finger, place: Point) => {
  await down(finger, place);
  await up(finger);
};
const scroll = (finger: Finger, { x, y }: Point) => fingers[finger].move(x, y + 40);

const middleOf = (control: Locator): Point => {
  const { x, y, width, height } = control.element().getBoundingClientRect();
  return { x: x + width / 2, y: y + height / 2 };
};
/** Beside the keys, where a thumb holds the tablet. */
const EDGE = { x: 5, y: 400 };

const draw = async (Screen: () => ReactNode) => {
  root.render(<Screen />);
  await expect.element(page.getByRole("button").first()).toBeVisible();
};

test("who types with both thumbs loses no digit, in whatever order they lift", async () => {
  await draw(Pad);
  await down(0, key("1"));
  await down(1, key("2"));
  await up(0);
  await expect.poll(typed).toBe("1");
  await down(0, key("3"));
  // The gap belongs to the keys beside it.
  await tap(2, { x: key("4").x - SIZE / 2 - 3, y: key("4").y });
  // Now "3" and "4" have both tapped, the latter from 3 pixels beside its key, within the 5 that
  // `findPlace` tries first. They wait, as "2" came down before them and may still tap.
  await up(0);
  expect(typed()).toBe("1");
  await up(1);
  await expect.poll(typed).toBe("1234");
  // A browser presses by itself for a finger that is alone.
  await tap(0, key("1"));
  await expect.poll(typed).toBe("12341");
});

test("a finger that rests or moves presses nothing, and keeps no other from it", async () => {
  await draw(Pad);
  await down(0, key("1"));
  await tap(1, key("2"));
  // Until then it may tap as well, and would come first.
  expect(typed()).toBe("");
  // The timer waits for what is left of the 500 ms since "1" was touched. Then `settle` drops that
  // finger without a press, and "2" is next.
  await time.advance(500);
  await expect.poll(typed).toBe("2");
  stayFor(500);
  await tap(1, key("3"));
  await expect.poll(typed).toBe("23");
  await up(0);

  // A pinch, of which one finger stays where it is.
  await down(0, key("1"));
  await down(1, key("2"));
  await scroll(1, key("2"));
  await up(1);
  await up(0);

  // One scrolls already when another one taps.
  await down(0, key("1"));
  await scroll(0, key("1"));
  // `begin` adds the first finger as it came down, then `follow` finds it 40 pixels away and drops
  // it. If "4" were added before that, it would be dropped too, as part of a pinch.
  await tap(1, key("4"));
  await expect.poll(typed).toBe("234");
  await up(0);
  expect(typed()).toBe("234");

  // One whose click the application keeps back.
  await down(0, EDGE);
  // The event passes the document before the window, where `end` finds it refused and lets the
  // finger go without a press.
  document.addEventListener("touchend", (event) => event.preventDefault(), { once: true });
  await tap(1, key("1"));
  await up(0);
  expect(typed()).toBe("234");
});

test("a finger of which nobody hears that it has lifted keeps no later tap back", async () => {
  await draw(Pad);
  const liftUnheard = (finger: Finger) => {
    const keep = (event: TouchEvent) => event.stopImmediatePropagation();
    document.addEventListener("touchend", keep, { capture: true, once: true });
    return up(finger);
  };
  await down(0, EDGE);
  stayFor(500);
  await down(1, key("1"));
  await liftUnheard(1);
  stayFor(500);
  // This touch may carry the same number as the one that nobody heard lift. `forgetLifted` doesn't
  // count numbers that have just begun as staying, so the old finger goes.
  await tap(1, key("1"));
  await tap(1, key("2"));
  await expect.poll(typed).toBe("12");
  await up(0);

  await down(0, key("3"));
  await tap(1, key("4"));
  await liftUnheard(0);
  // No other touch is there now, so "3" is dropped and "4", which waited behind it, is pressed.
  // The browser then presses "1" by itself, which makes 1241.
  await tap(0, key("1"));
  await expect.poll(typed).toBe("1241");
});

test("while a thumb rests, a tap leads into a field and out of it", async () => {
  await draw(Pad);
  const isOurs: boolean[] = [];
  const note = (event: TouchEvent) => isOurs.push(event.defaultPrevented);
  addEventListener("touchend", note);
  onTestFinished(() => removeEventListener("touchend", note));
  const dish = page.getByRole("textbox");
  await down(0, EDGE);
  stayFor(500);
  const { right, top } = dish.element().getBoundingClientRect();
  await tap(1, { x: right - 5, y: top + 5 });
  await expect.element(dish).toHaveFocus();
  await userEvent.keyboard(" soup");
  await tap(1, key("1"));
  await expect.poll(typed).toBe("1Rice soup");
  await up(0);
  // No browser clicks for these, but for a finger that is alone.
  await tap(0, EDGE);
  // These are the field, the key, the thumb and the finger alone. `pressHere` keeps its value from
  // the last touch that began, so the thumb's lift is still kept back.
  expect(isOurs).toEqual([true, true, true, false]);
});

test("while a thumb rests, the second of two quick taps presses nothing that the first has brought", async () => {
  await draw(() => {
    const [step, setStep] = useState(0);
    return (
      <Pressable key={step} role="button" onPress={() => setStep(step + 1)}>
        <Text>{`Step ${step}`}</Text>
      </Pressable>
    );
  });
  const step = page.getByRole("button");
  await down(0, EDGE);
  stayFor(500);
  await tap(1, middleOf(step));
  await expect.element(step).toHaveTextContent("Step 1");
  // `press` gives its click the time of the lift, which shows that this tap is too quick. The
  // button is a new element by its `key`, so the tap is dropped.
  await tap(1, middleOf(step));
  stayFor(500);
  await tap(1, middleOf(step));
  await expect.element(step).toHaveTextContent("Step 2");
  await up(0);
});

test("on keys that are typed fast, a finger presses as it lifts, and once", async () => {
  await draw(() => (
    <View {...TYPED_FAST}>
      <Pad />
    </View>
  ));
  const seen: string[] = [];
  // Listens after the application, and long before a browser's own click.
  const note = () => void Promise.resolve().then(() => queueMicrotask(() => seen.push(typed())));
  addEventListener("touchend", note);
  onTestFinished(() => removeEventListener("touchend", note));
  await tap(0, key("1"));
  await tap(0, key("1"));
  await tap(0, key("2"));
  await expect.poll(typed).toBe("112");
  await userEvent.click(page.getByRole("button", { name: "3" }));
  await expect.poll(typed).toBe("1123");
  // A browser's click comes after `touchend` and would give "", "1" and "11" here. The mouse adds
  // no entry, as it sends no `touchend`.
  expect(seen).toEqual(["1", "11", "112"]);
  // However slowly.
  await down(0, key("4"));
  // `REST` ends a tap only among several fingers, so 700 ms don't matter here.
  stayFor(700);
  await up(0);
  await expect.poll(typed).toBe("11234");
});
