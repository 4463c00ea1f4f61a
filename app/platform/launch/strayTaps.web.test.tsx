import { createElement, type ReactNode, useState } from "react";
import { flushSync } from "react-dom";
import { createRoot } from "react-dom/client";
import { Pressable, Text, View } from "react-native";
import { expect, onTestFinished, test } from "vitest";
import { page } from "vitest/browser";
import { separatePresses } from "../../testing/presses";
import { dropStrayTaps } from "./strayTaps.web";
import { dropStrayTouches } from "./strayTouches";

separatePresses();
dropStrayTaps();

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
    const next = page.getByRole("button", { name: "Next" });
    await next.dblClick();
    expect(pressed).toEqual(["Next 0"]);
    await next.click();
    expect(pressed).toEqual(["Next 0", "Next 1"]);
    await page.getByRole("button", { name: "4" }).dblClick();
    await expect.element(page.getByRole("button", { name: "4 44" })).toBeVisible();
  },
);

test("two small keys side by side are both pressed, however fast somebody types", () => {
  const pressed: string[] = [];
  draw(() => (
    <View style={{ flexDirection: "row" }}>
      {["a", "b"].map((name) => (
        <Clicked key={name} name={name} onPress={() => pressed.push(name)} />
      ))}
    </View>
  ));
  for (const name of ["a", "b"]) {
    const key = page.getByRole("button", { name }).element();
    const { x, y } = key.getBoundingClientRect();
    const place = { clientX: x + 1, clientY: y + 1 };
    key.dispatchEvent(new MouseEvent("click", { ...place, detail: 2, bubbles: true }));
  }
  expect(pressed).toEqual(["a", "b"]);
});
