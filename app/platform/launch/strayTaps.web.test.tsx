/*
 * Taps controls with one finger at given intervals and records what was pressed. Most tests run
 * twice, for a control that reacts to the click and for one that reacts to the touch, so that both
 * `dropStrayTaps` and `dropStrayTouches` have to hold. The former is installed once and still
 * remembers the last tap of the test before, so each test begins with a pause of 1000 ms. The
 * latter is made anew by `draw`.
 */
import { createElement, type ReactNode, useState } from "react";
import { flushSync } from "react-dom";
import { createRoot } from "react-dom/client";
import { Pressable, Text, View } from "react-native";
import { expect, onTestFinished, test } from "vitest";
import { type Locator, page } from "vitest/browser";
import { newFinger, stayFor } from "../../testing/fingers";
import { notePadGone, TYPED_FAST } from "../taps";
import { dropStrayTaps } from "./strayTaps.web";
import { dropStrayTouches } from "./strayTouches";

dropStrayTaps();

const finger = newFinger();
/** Taps where a control is now, so many milliseconds after the tap before. */
const tap = async (control: Locator, ...pauses: readonly number[]) => {
  // Measured once for all pauses, so later taps meet whatever has taken the place of the control.
  const { x, y, width, height } = control.element().getBoundingClientRect();
  for (const pause of pauses) {
    stayFor(pause - 100);
    await finger.touch(x + width / 2, y + height / 2);
    await finger.lift();
  }
};

interface ControlProps {
  readonly name: string;
  readonly onPress: () => void;
}

/** Pressed by a click, as most things in a browser. */
const Clicked = ({ name, onPress }: ControlProps) => (
  <Pressable role="button" onPress={onPress}>
    <Text>{name}</Text>
  </Pressable>
);

/** Pressed by a touch alone, as a signature in a browser, and everything in the device application. */
const Touched = ({ name, onPress }: ControlProps) => (
  <View role="button" onStartShouldSetResponder={() => true} onResponderRelease={onPress}>
    <Text>{name}</Text>
  </View>
);

const draw = (screen: () => ReactNode) => {
  const place = document.body.appendChild(document.createElement("div"));
  const root = createRoot(place);
  onTestFinished(() => {
    root.unmount();
    place.remove();
  });
  // Drawn at once, so that a test can measure the screen right after this call.
  flushSync(() => root.render(createElement(dropStrayTouches(screen))));
};

test.each([
  ["clicks", Clicked],
  ["touches", Touched],
])(
  "where %s count, the second of two quick taps presses what the first one has pressed, or nothing",
  async (_, Control) => {
    const pressed: string[] = [];
    draw(() => {
      const [step, setStep] = useState(0);
      const [digits, setDigits] = useState("");
      return (
        <>
          <View>
            <Control
              key={step}
              name="Next"
              onPress={() => {
                pressed.push(`Next ${step}`);
                setStep(step + 1);
              }}
            />
          </View>
          <View>
            <Control name={`4 ${digits}`} onPress={() => setDigits(`${digits}4`)} />
          </View>
        </>
      );
    });
    // The tap after 100 ms meets the new button that the first one has brought, and is dropped.
    // The third comes late enough, so two of three count.
    await tap(page.getByRole("button", { name: "Next" }), 1000, 100, 1000);
    await expect.poll(() => pressed).toEqual(["Next 0", "Next 1"]);
    // This button gets another name with each digit but stays the same element, so the quick
    // second tap counts.
    await tap(page.getByRole("button", { name: "4" }), 1000, 100);
    await expect.element(page.getByRole("button", { name: "4 44" })).toBeVisible();
  },
);

test.each([
  ["clicks", Clicked],
  ["touches", Touched],
])(
  "where %s count, whoever goes on tapping answers no question, but goes from step to step",
  async (_, Control) => {
    const pressed: string[] = [];
    draw(() => {
      const [steps, setSteps] = useState("Next Next Next Remove Yes Done".split(" "));
      const [step = ""] = steps;
      const goOn = () => {
        pressed.push(step);
        setSteps(steps.slice(1));
      };
      return (
        <View key={steps.length}>
          <Control name={step} onPress={goOn} />
        </View>
      );
    });
    const button = page.getByRole("button");
    // Of taps at 0, 300, 600, 900 and 1200 ms, the second and the fourth are dropped. Since "Next"
    // follows "Next", a dropped one doesn't begin the pause anew, and the one at 600 is measured
    // from 0.
    await tap(button, 1000, 300, 300, 300, 300);
    await expect.poll(() => pressed.join(" ")).toBe("Next Next Next");
    // "Yes" is another name than "Remove", so each dropped tap begins the pause anew. Even the one
    // 900 ms after "Remove" is too early, and only the next call's tap answers.
    await tap(button, 1000, 300, 300, 300);
    await tap(button, 1000);
    await expect.poll(() => pressed.join(" ")).toBe("Next Next Next Remove Yes");
  },
);

test.each([
  ["clicks", Clicked],
  ["touches", Touched],
])(
  "where %s count, a number begins a quarter of a second after a tap has opened its pad, and other keys wait longer",
  async (_, Control) => {
    const pressed: string[] = [];
    for (const name of ["Mark as N/A", "3", ".", "(-)"]) {
      draw(() => {
        const [isOpen, setIsOpen] = useState(false);
        return isOpen ? (
          <View {...TYPED_FAST}>
            <Control name={name} onPress={() => pressed.push(name)} />
          </View>
        ) : (
          <Control name="Count" onPress={() => setIsOpen(true)} />
        );
      });
      // The first tap opens the pad, the one 200 ms later is too early for all four keys, and the
      // one at 300 presses all but "Mark as N/A". Earlier screens stay until the test ends, hence
      // `last()`.
      await tap(page.getByRole("button").last(), 1000, 200, 100);
      await expect.element(page.getByRole("button", { name }).last()).toBeVisible();
    }
    await expect.poll(() => pressed).toEqual(["3", ".", "(-)"]);
  },
);

test.each([
  ["clicks", "they pause", Clicked, [1100, 100]],
  ["touches", "they pause", Touched, [1100, 100]],
  ["clicks", "they can't mean a number any more", Clicked, [350, 350, 350]],
  ["touches", "they can't mean a number any more", Touched, [350, 350, 350]],
])(
  "where %s count, whoever types on where the number pad has gone at their tap presses nothing, until %s",
  async (_, _until, Control, pauses) => {
    const pressed: string[] = [];
    draw(() => {
      const [isOpen, setIsOpen] = useState(true);
      const goOn = () => {
        notePadGone();
        setIsOpen(false);
      };
      return isOpen ? (
        <Control key="pad" name="Next" onPress={goOn} />
      ) : (
        <View key="probe" style={{ marginTop: 100 }}>
          <Text>Oysters</Text>
          <Control name="Probe" onPress={() => pressed.push("Probe")} />
        </View>
      );
    });
    await tap(page.getByRole("button", { name: "Next" }), 1000);
    const probe = page.getByRole("button", { name: "Probe" });
    // A tap on mere text counts as typing too, since `noteTap` hears of it before a control is
    // looked for. So the probe still doesn't react 1100 ms after "Next", though a pause as long
    // without a tap would be enough.
    await tap(page.getByText("Oysters"), 800);
    await tap(probe, 300, 300);
    expect(pressed).toEqual([]);
    await tap(probe, ...pauses);
    await expect.poll(() => pressed).toEqual(["Probe", "Probe"]);
  },
);

test("two small keys side by side are both pressed, however fast somebody types", async () => {
  const pressed: string[] = [];
  draw(() => (
    <View style={{ flexDirection: "row" }}>
      {["a", "b"].map((name) => (
        <Clicked key={name} name={name} onPress={() => pressed.push(name)} />
      ))}
    </View>
  ));
  await tap(page.getByRole("button", { name: "a" }), 1000);
  // Key "a" is still where it was tapped, so nothing new has come under the finger, and "b" counts
  // even after 100 ms.
  await tap(page.getByRole("button", { name: "b" }), 100);
  await expect.poll(() => pressed).toEqual(["a", "b"]);
});
