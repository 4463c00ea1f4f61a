import { useState } from "react";
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { emptyPlace } from "../testing/place";
import { scrollFrom } from "../testing/scrollFrom";
import { Slider } from "./Slider";

const root = emptyPlace();

test("tells each step while it is dragged, and the last one when it is let go", async () => {
  const onValueChange = vi.fn();
  const onSlidingComplete = vi.fn();
  const Darkness = () => {
    const [value, setValue] = useState(20);
    return (
      <>
        <Slider
          accessibilityLabel="Darkness"
          value={value}
          maximumValue={30}
          onValueChange={onValueChange}
          onSlidingComplete={(next) => {
            onSlidingComplete(next);
            setValue(next);
          }}
          style={{ width: 324 }}
        />
        <div style={{ width: 324 }}>elsewhere</div>
      </>
    );
  };
  root.render(<Darkness />);
  const slider = page.getByRole("slider", { name: "Darkness" });
  // 300 points between the two ends.
  await userEvent.dragAndDrop(slider, page.getByText("elsewhere"), {
    sourcePosition: { x: 62, y: 24 },
    targetPosition: { x: 112, y: 5 },
  });
  await expect.element(slider).toHaveAttribute("aria-valuenow", "10");
  expect(onValueChange.mock.calls.at(0)).toEqual([5]);
  expect(onSlidingComplete.mock.calls).toEqual([[10]]);

  await userEvent.keyboard("{ArrowRight}{PageUp}");
  await expect.element(slider).toHaveAttribute("aria-valuenow", "16");
  await userEvent.keyboard("{End}{ArrowRight}");
  await expect.element(slider).toHaveAttribute("aria-valuenow", "30");
  expect(onSlidingComplete).toHaveBeenCalledTimes(4);
});

test("has its old value again when the finger on it scrolls the page", async () => {
  const onValueChange = vi.fn();
  const onSlidingComplete = vi.fn();
  root.render(
    <Slider
      {...{ onValueChange, onSlidingComplete }}
      accessibilityLabel="Speed"
      value={14}
      maximumValue={30}
    />,
  );
  const slider = page.getByRole("slider", { name: "Speed" });
  await expect.element(slider).toBeVisible();
  await scrollFrom(slider.element());
  expect(onValueChange.mock.calls.length).toBeGreaterThan(1);
  await expect.element(slider).toHaveAttribute("aria-valuenow", "14");
  expect(onValueChange.mock.lastCall).toEqual([14]);
  expect(onSlidingComplete).not.toHaveBeenCalled();
});
