import { createRoot } from "react-dom/client";
import { ScrollView, View } from "react-native";
import { expect, onTestFinished, test, vi } from "vitest";
import { PullToRefresh } from ".";

const draw = async ({ refreshing = false } = {}) => {
  const onRefresh = vi.fn();
  const place = document.body.appendChild(document.createElement("div"));
  Object.assign(place.style, { display: "flex", height: "300px" });
  const root = createRoot(place);
  root.render(
    <ScrollView refreshControl={<PullToRefresh refreshing={refreshing} onRefresh={onRefresh} color="blue" />}>
      <View testID="content" style={{ height: 900 }} />
    </ScrollView>,
  );
  onTestFinished(() => {
    root.unmount();
    place.remove();
  });
  await expect.poll(() => place.querySelector('[data-testid="content"]')).not.toBeNull();
  const content = place.querySelector('[data-testid="content"]')!;
  const touch = (type: string, clientY?: number) => {
    const touches = clientY === undefined ? [] : [new Touch({ identifier: 1, target: content, clientY })];
    const event = new TouchEvent(type, { touches, bubbles: true, cancelable: true });
    content.dispatchEvent(event);
    return event;
  };
  const pull = (way: number) => {
    touch("touchstart", 100);
    const moved = touch("touchmove", 100 + way);
    touch("touchend");
    return moved.defaultPrevented;
  };
  return { onRefresh, pull, scroller: place.firstElementChild! };
};

test("a long pull at the top of a list refreshes it", async () => {
  const { onRefresh, pull, scroller } = await draw();
  expect(pull(60)).toBe(true);
  expect(onRefresh).not.toHaveBeenCalled();
  expect(pull(-60)).toBe(false);
  scroller.scrollTop = 40;
  expect(pull(200)).toBe(false);
  expect(onRefresh).not.toHaveBeenCalled();
  scroller.scrollTop = 0;
  expect(pull(200)).toBe(true);
  expect(onRefresh).toHaveBeenCalledOnce();
});

test.each([true, false])("while refreshing is %s, so is that the wheel turns", async (refreshing) => {
  const { scroller } = await draw({ refreshing });
  const movements = scroller.getAnimations({ subtree: true });
  expect(movements.some(({ playState }) => playState === "running")).toBe(refreshing);
});
